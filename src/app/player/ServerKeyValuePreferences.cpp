/*
 * Keeps a copy of the player's options in memory and sends changes to the server. The initializer
 * waits for FollowAccount, so the first values are there before the service is. SetValue changes
 * the copy without waiting for the server; a refused value is sent again after growing pauses, as
 * long as the copy still holds it. A change of account empties the copy and loads it anew.
 */
#include "ServerKeyValuePreferences.h"

#include "UserInfo.h"
#include "app/services/AskUntilAnswered.h"
#include "app/services/ServiceInitializer.h"
#include "engine/World.h"
#include "framework/log/Log.h"
#include "framework/values/Errors.h"

namespace app {

using framework::ArgumentError;
using framework::JsonObject;

static const ServiceInitializer serverKeyValuePreferencesInitializer(
    ServiceProvider::serverKeyValueStorage,
    Needs(ServiceProvider::serverConnection, ServiceProvider::userInfo),
    [](engine::Ref<IServerConnection> connection,
       engine::Ref<UserInfo> user) static->engine::Task<std::shared_ptr<ServerKeyValuePreferences>> {
      const auto preferences = std::make_shared<ServerKeyValuePreferences>(ServerKeyValueStorage::Values(),
                                                                           ServerKeyValueStorage(connection));
      co_await preferences->FollowAccount(connection, user);
      co_return preferences;
    });

ServerKeyValueStorage::Values ServerKeyValueStorage::ParseOptions(const JsonObject& reply) {
  Values values;
  for (const JsonObject& option : reply.GetArray("options", {}).AsObjects())
    values[option.GetString("key")] = option.GetString("value");
  return values;
}

void ServerKeyValueStorage::GetAllValues(std::function<void(Values)> onSuccess,
                                         CommandReply::OnError onError) const {
  CommandReply::Ask(*_connection, "user.getOptions", {}, ParseOptions, std::move(onSuccess),
                    std::move(onError));
}

void ServerKeyValueStorage::SetValue(const std::string& key, const std::string& value,
                                     std::function<void()> onSuccess, CommandReply::OnError onError) const {
  // Counted in bytes by size(): 25 pass, 26 throw.
  constexpr size_t maxLength = 25;
  if (key.empty()) throw ArgumentError("Value cannot be null or empty.", "key");
  if (key.size() > maxLength) throw ArgumentError("Key length exceeded maximum", "key");
  CommandReply::Tell(*_connection, "user.setOption", {{"key", key}, {"value", value}}, std::move(onSuccess),
                     std::move(onError));
}

engine::Task<> ServerKeyValuePreferences::FollowAccount(engine::Ref<IServerConnection> connection,
                                                        engine::Ref<UserInfo> user) {
  // Connected before the first load, so that a change of account during it is noticed. The old
  // player's values go at once, and the handle in loads lets whoever raised the event wait for the
  // new ones.
  _accountChange = user->OnAccountChanged.Connect([=, this](std::vector<engine::TaskHandle>& loads) {
    _values.clear();
    loads.push_back(_tasks.Run(Load(connection, user)));
  });
  co_await Load(connection, user);
}

// A value that is set meanwhile is the newer one.
engine::Task<> ServerKeyValuePreferences::Load(engine::Ref<IServerConnection> connection,
                                               engine::Ref<UserInfo> user) {
  const auto ask = std::bind_front(&ServerKeyValueStorage::GetAllValues, _serverInterface);
  std::string owner;
  Values values;
  // An answer may arrive after the account has changed and then belongs to the former player, so
  // it is dropped and asked for anew.
  do {
    owner = user->UserId();
    values = co_await AskUntilAnswered<Values>(connection, "Request options", ask);
  } while (owner != user->UserId());
  // merge leaves keys that are already there: with {a: 1} in memory and {a: 0, b: 2} loaded, the
  // result is {a: 1, b: 2}.
  _values.merge(values);
}

void ServerKeyValuePreferences::SetValue(const std::string& key, const std::string& value,
                                         std::function<void()> onDataSaved) {
  if (const auto known = _values.find(key); known != _values.end() && known->second == value)
    return engine::Fire(onDataSaved);
  // Send comes first because it throws on a bad key, and _values then stays as it was.
  Send(key, value, std::move(onDataSaved), 2);
  _values[key] = value;
}

void ServerKeyValuePreferences::Send(const std::string& key, const std::string& value,
                                     std::function<void()> onDataSaved, double secondsToNextTry) {
  const auto onError = [=, this](const std::string& error) {
    framework::Log::Error(error);
    // The pause starts at 2 seconds and doubles with each failure: 2, 4, 8.
    _tasks.Run(SendAgain(key, value, onDataSaved, secondsToNextTry));
    engine::World::Current().Raise(OnError, error);
  };
  _serverInterface.SetValue(key, value, onDataSaved, engine::IfAlive(this, onError));
}

// Unless there is a newer value by then, or another player.
engine::Task<> ServerKeyValuePreferences::SendAgain(std::string key, std::string value,
                                                    std::function<void()> onDataSaved, double pause) {
  co_await engine::Seconds(pause);
  // If 1 was set and then 2, the retry for 1 finds 2 here and gives up, without calling its
  // onDataSaved.
  const auto known = _values.find(key);
  if (known != _values.end() && known->second == value) Send(key, value, onDataSaved, 2 * pause);
}

}  // namespace app
