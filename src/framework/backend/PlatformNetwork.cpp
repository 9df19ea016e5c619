/*
 * Keeps for each world a countdown during which the network counts as gone, and the ping service
 * to ask. Reachability comes from the device unless that countdown runs. The waiting tasks ping in
 * a loop until a ping succeeds.
 */
#include "PlatformNetwork.h"

#include "engine/World.h"
#include "framework/frame/CountdownTimer.h"
#include "framework/values/Errors.h"

namespace framework {

namespace {

struct Network {
  CountdownTimer notReachable{0};  // whatever the device says
  std::shared_ptr<IPingService> pingService = std::make_shared<NullPingService>();
};
const engine::PerWorld<Network> network;

}  // namespace

engine::Reachability Platform::InternetReachability() {
  if (!network->notReachable.TimeIsUp()) return engine::Reachability::NotReachable;
  return engine::Device::Facts().reachability;
}
bool Platform::HasInternetConnection() {
  return InternetReachability() != engine::Reachability::NotReachable;
}
void Platform::FlagInternetNotReachable(double seconds) {
  network->notReachable.Reset(seconds);
  network->notReachable.Start();
}

std::shared_ptr<IPingService> Platform::PingService() { return network->pingService; }
void Platform::SetPingService(std::shared_ptr<IPingService> service) {
  if (!service) throw ArgumentNullError("value");
  network->pingService = std::move(service);
}

// A service stays alive while it is asked, also when another service takes its place.
static engine::Task<> WaitForPing(std::function<std::shared_ptr<IPingService>()> currentService) {
  while (true) {
    // Looked up anew for each try, so a service set in the meantime is asked from the next try on.
    const std::shared_ptr<IPingService> service = currentService();
    const PingResult ping = co_await service->Ping();
    if (ping.success) co_return;
    co_await engine::RealSeconds(1);
  }
}

engine::Task<> Platform::WaitForInternetConnection() { return WaitForPing(PingService); }

engine::Task<> Platform::WaitForInternetConnection(std::string pingUrl) {
  co_await engine::Until(HasInternetConnection);
  // Without an address the service from SetPingService decides.
  if (pingUrl.empty()) co_return co_await WaitForInternetConnection();
  const auto service = std::make_shared<PingViaEngineWebRequest>(std::move(pingUrl));
  // The lambda gives the same service for each try, whatever SetPingService does meanwhile.
  co_await WaitForPing([service] { return service; });
}

// Asks the device directly, so a time set by FlagInternetNotReachable has no effect here, unlike
// in HasInternetConnection.
bool InternetAvailabilityService::InternetAvailable() const {
  return engine::Device::Facts().reachability != engine::Reachability::NotReachable;
}

}  // namespace framework
