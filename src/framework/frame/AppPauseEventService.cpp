/*
 * Passes the dispatcher's pauses on as Paused. A quit also counts as a pause, so it tells true
 * twice: for OnAppQuit and for the pause that follows.
 */
#include "AppPauseEventService.h"

#include "EventDispatcher.h"
#include "engine/World.h"

namespace framework {

AppPauseEventService::AppPauseEventService() {
  const auto dispatcher = EventDispatcher::Instance();
  if (!dispatcher) return;
  const auto tell = [this](bool paused) { engine::World::Current().Raise(Paused, paused); };
  _connections += dispatcher->OnAppPaused.Connect(tell);
  _connections += dispatcher->OnAppQuit.Connect([tell] { tell(true); });
}

}  // namespace framework
