#include "FeatureManagersStateRequestor.h"

namespace app {

REGISTER(FeatureManagersStateRequestor)

// An answer that fails is asked for again, so that its feature isn't missing for as long as the scene is
// open.
engine::Task<> FeatureManagersStateRequestor::RequestWhenReady() {
  constexpr double secondsToNextTry = 30;
  co_await ServiceProvider::WaitForInitialization();
  _fm = ServiceProvider::featureManagersContainer.Find();
  while (_fm) {
    _fm->RequestNewStateIfDirty();
    co_await engine::Seconds(secondsToNextTry);
  }
}

void FeatureManagersStateRequestor::OnDestroy() {
  if (_fm) _fm->MarkAsDirty();
}

}  // namespace app
