/*
 * Starts the network service from the component's settings, which must be assigned before OnCreate
 * runs.
 */
#include "NetworkServiceInit.h"

#include "BackendProviderEngine.h"
#include "NetworkService.h"

namespace framework {

REGISTER(NetworkServiceInit)

void NetworkServiceInit::OnCreate() {
  NetworkService::Init(BackendProviderEngine(), settings->ServerUrl(), 15000);
}

}  // namespace framework
