/*
 * Sets up the ping service and judges a silent server by asking a public site too. The platform's
 * own ping gets the same host.
 */
#include "PingHelper.h"

#include "app/services/DeploymentSettings.h"
#include "app/services/ICoroutineService.h"
#include "app/services/ServiceInitializer.h"
#include "framework/backend/PlatformNetwork.h"

namespace app {

using engine::Ref;

static const ServiceInitializer pingServiceInitializer(
    ServiceProvider::pingService, Needs(ServiceProvider::coroutineService, ServiceProvider::projectType),
    [](const Ref<ICoroutineService>&, ProjectType) {
      const DeploymentSettings& settings = DeploymentSettings::Current();
      const std::string host = settings.PingAddress();
      framework::Platform::SetPingService(std::make_shared<framework::PingViaEngineWebRequest>(host));
      return std::make_shared<PingHelper>(host, settings.publicPingAddress);
    });

engine::Task<PingServiceReport> PingHelper::MakePing() {
  if ((co_await _host.Ping()).success) co_return PingServiceReport::EverythingOk;
  const bool isOnline = (co_await _publicSite.Ping()).success;
  // The host is asked again because the connection may have come back while the public site was
  // asked, which would make the first failure out of date. If it fails again, any answer, even an
  // error, proves a connection: HostNotFound, not NoInternet.
  const framework::PingResult host = co_await _host.Ping();
  if (host.success) co_return PingServiceReport::EverythingOk;
  co_return isOnline || host.wasAnswered ? PingServiceReport::HostNotFound : PingServiceReport::NoInternet;
}

}  // namespace app
