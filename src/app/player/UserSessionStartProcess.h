#pragma once

#include <memory>

#include "UserCommands.h"
#include "app/connection/NetworkStateProvider.h"

namespace app {

// Gets the player a session with the server: makes the player on the first run, and opens another session
// whenever one is lost. What fails is tried again until it works.
class UserSessionStartProcess : public engine::Object {
 public:
  UserSessionStartProcess(engine::Ref<IServerConnection> connection, engine::Ref<ClientInfo> client,
                          engine::Ref<NetworkStateProvider> network);

  // Ends with the first session.
  engine::Task<std::shared_ptr<UserInfo>> Initialize();
  // Opens the next ones from here on.
  void StartSessionWatchdog() { _tasks.Run(WatchSession()); }

 private:
  engine::Task<> WatchSession();
  engine::Task<> CreateUser();
  engine::Task<> StartSession();
  bool IsPlaying(const UserInfo& user) const;
  bool CanReachServer() const;
  CommandReply::OnError LogAndTell(std::function<void()> failure) const;
  double SecondsSinceStart() const;

  engine::Ref<IServerConnection> _connection;
  engine::Ref<ClientInfo> _client;
  engine::Ref<NetworkStateProvider> _network;
  const UserCommands _commands;
  double _start = 0;
  engine::Tasks _tasks;
};

}  // namespace app
