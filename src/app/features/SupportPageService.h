#pragma once

#include <string>

#include "app/connection/IServerConnection.h"
#include "app/services/ServiceProvider.h"

namespace app {

// A page of the game's support to which the server may send players. While there is one, purchases go through
// it, too.
class SupportPageService : public engine::Object {
 public:
  struct SupportPageConfig {
    std::string link;
    bool promo = false;  // the player is to be told of it
  };

  explicit SupportPageService(IServerConnection& serverConnection) : _serverConnection(serverConnection) {}

  void Initialize() { RequestConfig(); }
  void FollowUser(UserServices& userServices);  // another player may have another page
  void RequestNewState();

  const SupportPageConfig& Config() const { return _config; }  // empty before the first reply
  bool Active() const { return !_config.link.empty(); }
  bool ShowWindow() const { return Active() && _config.promo && !_wasShown; }
  void OnShowWindow() { _wasShown = true; }

 private:
  void RequestConfig();

  IServerConnection& _serverConnection;
  SupportPageConfig _config;
  bool _wasShown = false;
  engine::Connections _connections;
};

namespace ServiceProvider {
inline constexpr Service<SupportPageService> supportPage{"supportPage"};
}

}  // namespace app
