/*
 * Sends "systemCommands.startScreen" without arguments, has the reply read as a
 * LoadingScreenConfig and passes both callbacks on to CommandReply.
 */
#include "LoadingScreenConfigCommand.h"

#include "app/connection/CommandReply.h"

namespace app {

void LoadingScreenConfigCommand::GetConfig(
    std::function<void(std::shared_ptr<ILoadingScreenConfig>)> onSuccess,
    std::function<void(const std::string& error)> onError) {
  CommandReply::Ask(_serverConnection, "systemCommands.startScreen", {},
                    CommandReply::Read<LoadingScreenConfig>, std::move(onSuccess), std::move(onError));
}

}  // namespace app
