/*
 * Sends a spin to the server under the command name given to the constructor, and hands back the
 * reply, read as a WOFMakeSpinResult, or the error.
 */
#include "WOFMakeSpinCommand.h"

#include "app/connection/CommandReply.h"

namespace events::wheel_of_fortune {

using namespace app;

void WOFMakeSpinCommand::WOFMakeSpin(std::optional<WheelSpinType> type,
                                     std::function<void(std::shared_ptr<IWOFMakeSpinResult>)> onSuccess,
                                     std::function<void(const std::string& error)> onError) {
  framework::JsonObject arguments;
  // Without a type the arguments stay empty.
  if (type) arguments = {{"type", engine::NameOf(*type)}};
  CommandReply::Ask(_serverConnection, Change(_command), arguments, CommandReply::Read<WOFMakeSpinResult>,
                    std::move(onSuccess), std::move(onError));
}

}  // namespace events::wheel_of_fortune
