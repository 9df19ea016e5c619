#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "app/connection/IServerConnection.h"

namespace app {

// Values by which the server steers the client: sizes, time limits, how often to ask. A missing or unreadable
// value gives the fallback.
class SystemConfigurationInfo : public engine::Object {
 public:
  explicit SystemConfigurationInfo(framework::JsonObject data);

  int32_t GetInt32(std::string_view name, int32_t fallback) const;
  int64_t GetInt64(std::string_view name, int64_t fallback) const;
  bool GetBool(std::string_view name, bool fallback) const;
  std::string GetString(std::string_view name, std::string_view fallback) const;

 private:
  framework::JsonObject _data;
};
using ISystemConfigurationInfo = SystemConfigurationInfo;

class ISystemConfiguration {
 public:
  using OnSuccess = std::function<void(std::shared_ptr<ISystemConfigurationInfo>)>;
  using OnError = std::function<void(const std::string& error)>;

  virtual ~ISystemConfiguration() = default;
  virtual void GetSystemConfiguration(OnSuccess onSuccess, OnError onError) = 0;
};

// Gets them from the server. Read them through Config.
class SystemConfiguration : public engine::Object, public ISystemConfiguration {
 public:
  SystemConfiguration(IServerConnection& serverConnection, std::string buildVersion);
  void GetSystemConfiguration(OnSuccess onSuccess, OnError onError) override;

 private:
  IServerConnection& _serverConnection;
  const std::string _buildVersion;
};

}  // namespace app
