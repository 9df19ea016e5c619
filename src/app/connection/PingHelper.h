#pragma once

#include <string>

#include "app/services/ServiceProvider.h"
#include "engine/Describe.h"
#include "framework/backend/Ping.h"

namespace app {

enum class PingServiceReport { EverythingOk, NoInternet, HostNotFound };
DESCRIBE_ENUM(PingServiceReport, EverythingOk, NoInternet, HostNotFound)

// Finds out what is wrong when the game's server doesn't answer.
class IServerPing {
 public:
  virtual ~IServerPing() = default;
  virtual engine::Task<PingServiceReport> MakePing() = 0;
};

// Asks the server, and if that fails a public site.
class PingHelper : public engine::Object, public IServerPing {
 public:
  PingHelper(const std::string& host, const std::string& publicSite) : _host(host), _publicSite(publicSite) {}
  engine::Task<PingServiceReport> MakePing() override;

 private:
  framework::PingViaEngineWebRequest _host;
  framework::PingViaEngineWebRequest _publicSite;
};

namespace ServiceProvider {
inline constexpr Service<IServerPing> pingService{"pingService"};
}

}  // namespace app
