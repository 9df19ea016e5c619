#pragma once

#include <functional>
#include <map>
#include <string>

#include "app/connection/CommandReply.h"
#include "app/connection/IServerConnection.h"
#include "engine/Task.h"

namespace app {

class UserInfo;

// Brings small facts about the player to the server and back.
class ServerKeyValueStorage {
 public:
  using Values = std::map<std::string, std::string, std::less<>>;

  explicit ServerKeyValueStorage(engine::Ref<IServerConnection> connection)
      : _connection(std::move(connection)) {}

  void GetAllValues(std::function<void(Values)> onSuccess, CommandReply::OnError onError) const;
  // A key has 1 to 25 characters.
  void SetValue(const std::string& key, const std::string& value, std::function<void()> onSuccess,
                CommandReply::OnError onError) const;

  static Values ParseOptions(const framework::JsonObject& reply);

 private:
  engine::Ref<IServerConnection> _connection;
};

// What the server remembers about the player for the game, so that it outlives the device: finished
// tutorials, offers already seen. Reads cost nothing; a new value counts at once.
class ServerKeyValuePreferences : public engine::Object {
 public:
  using Values = ServerKeyValueStorage::Values;

  ServerKeyValuePreferences(Values initialValues, ServerKeyValueStorage serverInterface)
      : _values(std::move(initialValues)), _serverInterface(std::move(serverInterface)) {}

  // Loads the values of the one who plays, now and after each change of account.
  engine::Task<> FollowAccount(engine::Ref<IServerConnection> connection, engine::Ref<UserInfo> user);

  const Values& AllValues() const { return _values; }
  void SetValue(const std::string& key, const std::string& value,
                std::function<void()> onDataSaved = nullptr);

  engine::Event<const std::string& /*error*/> OnError;  // the server didn't take a value

 private:
  engine::Task<> Load(engine::Ref<IServerConnection> connection, engine::Ref<UserInfo> user);
  void Send(const std::string& key, const std::string& value, std::function<void()> onDataSaved,
            double secondsToNextTry);
  engine::Task<> SendAgain(std::string key, std::string value, std::function<void()> onDataSaved,
                           double pause);

  Values _values;
  const ServerKeyValueStorage _serverInterface;
  engine::Connection _accountChange;
  engine::Tasks _tasks;
};

}  // namespace app
