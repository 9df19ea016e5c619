/*
 * Keeps the server's configuration, one per world, for code that reads it through the static
 * Config. The service initializer at the end waits for the game interface and the connection, asks
 * until an answer comes, and hands the same record to Config::Init and to the container. Readers
 * must wait for IsInitialized, as Info throws before that.
 */
#include "Config.h"

#include "AskUntilAnswered.h"
#include "ISlotGameInterface.h"
#include "ServiceInitializer.h"
#include "engine/World.h"
#include "framework/values/Errors.h"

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
  // AskUntilAnswered repeats failed requests only. A successful answer that holds no record ends
  // here with an error.
  if (!systemConfigurationInfo) throw framework::ArgumentNullError("systemConfigurationInfo");
  *received = std::move(systemConfigurationInfo);
}

static const ServiceInitializer systemConfigurationInitializer(
    ServiceProvider::systemConfiguration,
    Needs(ServiceProvider::slotGameInterface, ServiceProvider::serverConnection),
    [](engine::Ref<ISlotGameInterface> game,
       engine::Ref<IServerConnection> connection) static->engine::Task<Received> {
      const auto ask = [game](ISystemConfiguration::OnSuccess onSuccess,
                              ISystemConfiguration::OnError onError) {
        game->Get<ISystemConfiguration>().GetSystemConfiguration(std::move(onSuccess), std::move(onError));
      };
      const auto info = co_await AskUntilAnswered<Received>(connection, "[Config]", ask);
      // Comes before the return, so that Config can be read by the time other services get this
      // one.
      Config::Init(info);
      co_return info;
    });

}  // namespace app
