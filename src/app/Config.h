#pragma once

#include <memory>

#include "SystemConfiguration.h"
#include "engine/Task.h"

namespace app {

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
  // Asks for it, unless it is there.
  static void Init(engine::Ref<ISystemConfiguration> systemConfiguration);
  // Asks until the server answers.
  static engine::Task<std::shared_ptr<ISystemConfigurationInfo>> Request(
      engine::Ref<ISystemConfiguration> systemConfiguration);
};

}  // namespace app
