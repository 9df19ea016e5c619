/*
 * Tells an unreachable host from a missing connection by also pinging a public site.
 */
#include "PingHelper.h"

namespace app {

engine::Task<PingServiceReport> PingHelper::MakePing() {
  if ((co_await _host.Ping()).success) co_return PingServiceReport::EverythingOk;
  const bool isOnline = (co_await _publicSite.Ping()).success;
  // A host that missed the first ping but answers now still counts as fine.
  if ((co_await _host.Ping()).success) co_return PingServiceReport::EverythingOk;
  co_return isOnline ? PingServiceReport::HostNotFound : PingServiceReport::NoInternet;
}

}  // namespace app
