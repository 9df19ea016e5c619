#pragma once

#include <functional>
#include <memory>

#include "NetworkStateProvider.h"
#include "UserCommands.h"

namespace app {

// Gets the player a session with the server: it makes the player on the first run, and whenever the session
// is lost it opens another one. What fails is tried again until it works.
class UserSessionStartProcess : public engine::Object {
 public:
  UserSessionStartProcess(engine::Ref<IServerConnection> connection, engine::Ref<ClientInfo> client,
                          engine::Ref<NetworkStateProvider> network);

  // Calls back once, with the first session.
  void Initialize(std::function<void(std::shared_ptr<UserInfo>)> onSession);
  void Stop() { _tasks.StopAll(); }

 private:
  engine::Task<> Process(std::function<void(std::shared_ptr<UserInfo>)> onSession);
  engine::Task<> CreateUser();
  engine::Task<> StartSession();
  void EnterSession(const UserInfo& user, const std::string& sid);
  bool CanReachServer() const;
  double SecondsSinceStart() const;

  engine::Ref<IServerConnection> _connection;
  engine::Ref<ClientInfo> _client;
  engine::Ref<NetworkStateProvider> _network;
  const UserCommands _commands;
  double _start = 0;
  engine::Tasks _tasks;
};

}  // namespace app
