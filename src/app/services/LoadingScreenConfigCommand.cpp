#include "LoadingScreenConfigCommand.h"

#include "app/connection/CommandReply.h"

namespace app {

void LoadingScreenConfigCommand::GetConfig(
    std::function<void(std::shared_ptr<ILoadingScreenConfig>)> onSuccess,
    std::function<void(const std::string& error)> onError) {
  const auto read = [](const framework::JsonObject& data) {
    return std::make_shared<ILoadingScreenConfig>(
        LoadingScreenConfig{data.GetString("graphics"), data.GetStringArray("all")});
  };
  CommandReply::Ask(_serverConnection, "systemCommands.startScreen", {}, read, std::move(onSuccess),
                    std::move(onError));
}

}  // namespace app
