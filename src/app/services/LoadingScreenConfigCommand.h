/*
 * Describes the loading screen settings and the command that fetches them from the server. The
 * description lets a reply be read straight into the struct, and callers receive it as const, so a
 * shared config can't be changed through their pointer.
 */
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "app/connection/IServerConnection.h"

namespace app {

// Which picture the player sees while the game loads.
struct LoadingScreenConfig {
  std::string graphics;
  std::vector<std::string> allScreensNames;
  DESCRIBE(LoadingScreenConfig, (), graphics, (allScreensNames, all))
};
using ILoadingScreenConfig = const LoadingScreenConfig;

class LoadingScreenConfigCommand : public engine::Object {
 public:
  explicit LoadingScreenConfigCommand(IServerConnection& serverConnection)
      : _serverConnection(serverConnection) {}
  void GetConfig(std::function<void(std::shared_ptr<ILoadingScreenConfig>)> onSuccess,
                 std::function<void(const std::string& error)> onError);

 private:
  // Not owned: the connection must outlive the command.
  IServerConnection& _serverConnection;
};

}  // namespace app
