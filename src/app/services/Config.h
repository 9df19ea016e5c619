#pragma once

#include <memory>

#include "ServiceProvider.h"
#include "SystemConfiguration.h"
#include "engine/Task.h"

namespace app {

namespace ServiceProvider {
inline constexpr Service<ISystemConfigurationInfo> systemConfiguration{"systemConfiguration"};
}

// What the server configured, once it has told:
//
//   co_await Config::WaitForInitialization();
//   const int level = Config::Info().GetInt32("cache.preloadSlotsTillLevel", 2);
class Config {
 public:
  static bool IsInitialized();
  static ISystemConfigurationInfo& Info();  // an error before that
  static engine::Until WaitForInitialization() { return engine::Until(IsInitialized); }

  static void Init(std::shared_ptr<ISystemConfigurationInfo> systemConfigurationInfo);
};

}  // namespace app
