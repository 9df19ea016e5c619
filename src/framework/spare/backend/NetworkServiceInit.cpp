/*
 * Sets up the network service when the component is created, with a backend provider and the debug
 * or release address as the platform's debug flag decides.
 */
#include "NetworkServiceInit.h"

#include "framework/backend/BackendProviderEngine.h"
#include "framework/backend/NetworkService.h"
#include "framework/device/Platform.h"

namespace framework {

REGISTER(NetworkServiceInit)

const std::string& NetworkServiceInit::ServerUrl() const {
  return Platform::IsDebug() ? _debugServerUrl : _releaseServerUrl;
}

void NetworkServiceInit::OnCreate() { NetworkService::Init(BackendProviderEngine(), ServerUrl(), 15000); }

}  // namespace framework
