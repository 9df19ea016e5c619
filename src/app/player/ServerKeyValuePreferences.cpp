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
       engine::Ref<UserInfo>) static->engine::Task<std::shared_ptr<ServerKeyValuePreferences>> {
      using Values = ServerKeyValueStorage::Values;
      const ServerKeyValueStorage storage(connection);
      const auto ask = std::bind_front(&ServerKeyValueStorage::GetAllValues, storage);
      const auto values = co_await AskUntilAnswered<Values>(connection, "Request options", ask);
      co_return std::make_shared<ServerKeyValuePreferences>(values, storage);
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
  constexpr size_t maxLength = 25;
  if (key.empty()) throw ArgumentError("Value cannot be null or empty.", "key");
  if (key.size() > maxLength) throw ArgumentError("Key length exceeded maximum", "key");
  CommandReply::Tell(*_connection, "user.setOption", {{"key", key}, {"value", value}}, std::move(onSuccess),
                     std::move(onError));
}

void ServerKeyValuePreferences::SetValue(const std::string& key, const std::string& value,
                                         std::function<void()> onDataSaved) {
  if (const auto known = _values.find(key); known != _values.end() && known->second == value)
    return engine::Fire(onDataSaved);
  const auto onError = [this](const std::string& error) {
    framework::Log::Error(error);
    engine::World::Current().Raise(OnError, error);
  };
  _serverInterface.SetValue(key, value, std::move(onDataSaved), engine::IfAlive(this, onError));
  _values[key] = value;
}

}  // namespace app
