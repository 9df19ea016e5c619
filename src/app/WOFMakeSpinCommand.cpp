/*
 * Sends one spin of the wheel and turns the reply into a result record, or reports why it failed.
 */
#include "WOFMakeSpinCommand.h"

#include "CommandReply.h"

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
  const auto read = [](const JsonObject& data) { return std::make_shared<IWOFMakeSpinResult>(data); };
  // The type travels as the text that NameOf gives for it, so renaming an enumerator changes what
  // the server gets. Without onSuccess the spin is still sent, but its reply isn't read.
  _serverConnection.CallWithSession("fortuneWheel.spin", JsonObject{{"type", engine::NameOf(type)}},
                                    CommandReply::Success(read, std::move(onSuccess), onError),
                                    CommandReply::Failure(onError));
}

}  // namespace app
