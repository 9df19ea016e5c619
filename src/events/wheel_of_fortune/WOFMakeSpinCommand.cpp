#include "WOFMakeSpinCommand.h"

#include "app/connection/CommandReply.h"

namespace app {

using framework::JsonObject;

WOFMakeSpinResult::WOFMakeSpinResult(const JsonObject& data)
    : activeSectors(data.GetIntArray("activeSectors")),
      sectors(data.GetIntArray("sectors")),
      totalReward(data.GetInt64("totalReward")),
      multiplier(data.GetFloat("multiplier")) {}

void WOFMakeSpinCommand::WOFMakeSpin(WheelSpinType type,
                                     std::function<void(std::shared_ptr<IWOFMakeSpinResult>)> onSuccess,
                                     std::function<void(const std::string& error)> onError) {
  CommandReply::Ask(_serverConnection, "fortuneWheel.spin", {{"type", engine::NameOf(type)}},
                    CommandReply::Read<WOFMakeSpinResult>, std::move(onSuccess), std::move(onError));
}

}  // namespace app
