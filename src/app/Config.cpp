/*
 * Holds one system configuration per world and fetches it from the server when asked to. Init with
 * a source starts a coroutine that awaits Request and stores the result through the other Init;
 * from then on IsInitialized is true and Info may be called.
 */
#include "Config.h"

#include "engine/Answer.h"
#include "engine/World.h"
#include "framework/CoroutineHelper.h"
#include "framework/Errors.h"
#include "framework/Log.h"
#include "framework/PlatformNetwork.h"

namespace app {

using Received = std::shared_ptr<ISystemConfigurationInfo>;

static const engine::PerWorld<Received> received;

bool Config::IsInitialized() { return *received != nullptr; }

ISystemConfigurationInfo& Config::Info() {
  if (!*received)
    throw framework::InvalidOperationError("Not initialized. Call Init and wait for initialization.");
  return **received;
}

void Config::Init(std::shared_ptr<ISystemConfigurationInfo> systemConfigurationInfo) {
  // A null pointer is what marks the uninitialized state, so storing one is refused.
  if (!systemConfigurationInfo) throw framework::ArgumentNullError("systemConfigurationInfo");
  *received = std::move(systemConfigurationInfo);
}

static engine::Task<> InitFrom(engine::Ref<ISystemConfiguration> systemConfiguration) {
  Config::Init(co_await Config::Request(systemConfiguration));
}

void Config::Init(engine::Ref<ISystemConfiguration> systemConfiguration) {
  if (!systemConfiguration) throw framework::ArgumentNullError("systemConfiguration");
  if (!IsInitialized()) framework::CoroutineHelper::Start(InitFrom(systemConfiguration));
}

engine::Task<Received> Config::Request(engine::Ref<ISystemConfiguration> systemConfiguration) {
  constexpr double pause = 2;  // seconds
  while (true) {
    // Each try gets an Answer of its own, so a retry starts without the outcome of the last one.
    const engine::Answer<Received> answer;
    const auto onError = [failure = answer.Failure()](const std::string& error) {
      framework::Log::Error("[Config] {0}", error);
      failure();
    };
    systemConfiguration->GetSystemConfiguration(answer.Success(), onError);
    if (const auto info = co_await answer) co_return *info;
    co_await framework::Platform::WaitForInternetConnection();
    // The pause comes even when the connection is up, or a server that keeps failing would be
    // asked without a break.
    co_await engine::RealSeconds(pause);
  }
}

}  // namespace app
