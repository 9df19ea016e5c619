#pragma once

#include <functional>
#include <memory>
#include <string>

#include "ClientInfo.h"
#include "app/connection/CommandReply.h"
#include "app/connection/IServerConnection.h"

namespace app {

// Introduces the device and its player to the server, before there is a session.
class UserCommands {
 public:
  UserCommands(engine::Ref<IServerConnection> connection, engine::Ref<ClientInfo> client)
      : _connection(std::move(connection)), _client(std::move(client)) {}

  void CreateUser(std::function<void(std::shared_ptr<UserInfo>)> onSuccess,
                  CommandReply::OnError onError) const;
  // Gives the session's id.
  void StartSession(const UserInfo& user, std::function<void(std::string)> onSuccess,
                    CommandReply::OnError onError) const;
  // From now on the game speaks for this user.
  void EnterSession(const UserInfo& user, const std::string& sid) const;

 private:
  framework::JsonObject ArgumentsWith(const std::string& sign) const;

  engine::Ref<IServerConnection> _connection;
  engine::Ref<ClientInfo> _client;
};

}  // namespace app
