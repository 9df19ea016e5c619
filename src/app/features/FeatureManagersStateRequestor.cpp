/*
 * On start it waits until the services are there and has the container ask if it is dirty; on
 * destruction it marks it so.
 */
#include "FeatureManagersStateRequestor.h"

namespace app {

REGISTER(FeatureManagersStateRequestor)

engine::Task<> FeatureManagersStateRequestor::RequestWhenReady() {
  co_await ServiceProvider::WaitForInitialization();
  _fm = ServiceProvider::featureManagersContainer.Find();
  if (_fm) _fm->RequestNewStateIfDirty();
}

void FeatureManagersStateRequestor::OnDestroy() {
  if (_fm) _fm->MarkAsDirty();
}

}  // namespace app
