#include "AppPauseEventService.h"

#include "EventDispatcher.h"

namespace framework {

AppPauseEventService::AppPauseEventService() {
  const auto dispatcher = EventDispatcher::Instance();
  if (!dispatcher) return;
  _connections += dispatcher->OnAppPaused.Connect([this](bool paused) { Paused.Fire(paused); });
  _connections += dispatcher->OnAppQuit.Connect([this] { Paused.Fire(true); });
}

}  // namespace framework
