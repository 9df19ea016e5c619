#include "WOFMakeSpinCommand.h"

#include "app/connection/CommandReply.h"

namespace events::wheel_of_fortune {

using namespace app;

void WOFMakeSpinCommand::WOFMakeSpin(WheelSpinType type,
                                     std::function<void(std::shared_ptr<IWOFMakeSpinResult>)> onSuccess,
                                     std::function<void(const std::string& error)> onError) {
  CommandReply::Ask(_serverConnection, "fortuneWheel.spin", {{"type", engine::NameOf(type)}},
                    CommandReply::Read<WOFMakeSpinResult>, std::move(onSuccess), std::move(onError));
}

}  // namespace events::wheel_of_fortune
