/*
 * Asks the server for the client's settings and wraps the reply in an object whose getters take a
 * fallback. The build version is read from the settings when the shared command object is made,
 * and goes out with each request beside the facts about the device. Numbers and flags pass through
 * one helper, which turns a framework error into a log entry and the fallback.
 */
#include "SystemConfiguration.h"

#include "ISlotGameInterface.h"
#include "SettingsPrefab.h"
#include "app/connection/CommandReply.h"
#include "engine/platform/Device.h"
#include "framework/device/DeviceId.h"
#include "framework/log/Log.h"
#include "framework/values/Errors.h"

namespace app {

using framework::JsonObject;

static const SharedCommands<ISystemConfiguration> systemConfiguration([](IServerConnection& connection) {
  return std::make_shared<SystemConfiguration>(connection, ServiceProvider::settings->GetBuildVersion());
});

SystemConfigurationInfo::SystemConfigurationInfo(JsonObject data) : _data(std::move(data)) {
  // Refused here once, so that the getters need not check for a missing object.
  if (!_data) throw framework::ArgumentNullError("obj");
}

template <class Value, class Fallback>
static Value Read(const JsonObject& data, Value (JsonObject::*get)(std::string_view, Fallback) const,
                  std::string_view name, Fallback fallback) {
  // Other exceptions than framework errors go on to the caller. Where "cache.size" can't be read
  // as a number and the fallback is 512, the caller gets 512 and the log gets the error.
  try {
    return (data.*get)(name, fallback);
  } catch (const framework::Error&) {
    framework::Log::WriteException();
    return Value(fallback);
  }
}

int32_t SystemConfigurationInfo::GetInt32(std::string_view name, int32_t fallback) const {
  return Read(_data, &JsonObject::GetInt, name, fallback);
}
int64_t SystemConfigurationInfo::GetInt64(std::string_view name, int64_t fallback) const {
  return Read(_data, &JsonObject::GetInt64, name, fallback);
}
bool SystemConfigurationInfo::GetBool(std::string_view name, bool fallback) const {
  return Read(_data, &JsonObject::GetBoolean, name, fallback);
}
std::string SystemConfigurationInfo::GetString(std::string_view name, std::string_view fallback) const {
  return _data.GetString(name, fallback);
}

SystemConfiguration::SystemConfiguration(IServerConnection& serverConnection, std::string buildVersion)
    : _serverConnection(serverConnection), _buildVersion(std::move(buildVersion)) {
  // The cache entry exists before the first request. Its name has to stay the same as the one that
  // GetSystemConfiguration asks for.
  serverConnection.Cache().GetOrCreateEntryForCommand("systemCommands.configuration");
}

void SystemConfiguration::GetSystemConfiguration(OnSuccess onSuccess, OnError onError) {
  // Captures nothing, so the reply can be read whatever has become of this object by then.
  const auto read = [](const JsonObject& data) { return std::make_shared<ISystemConfigurationInfo>(data); };
  const auto& device = engine::Device::Facts();
  CommandReply::Ask(_serverConnection, "systemCommands.configuration",
                    {{"version", _buildVersion},
                     {"deviceId", framework::DeviceId::GetDeviceId()},
                     {"systemMemorySize", device.memory},
                     {"deviceModel", device.model}},
                    read, std::move(onSuccess), std::move(onError));
}

}  // namespace app
