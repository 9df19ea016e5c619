/*
 * Passes the dispatcher's pause and quit events on to the current world as Paused, with a quit
 * counted as a pause.
 */
#include "AppPauseEventService.h"

#include "engine/World.h"
#include "framework/frame/EventDispatcher.h"

namespace framework {

AppPauseEventService::AppPauseEventService() {
  const auto dispatcher = EventDispatcher::Instance();
  // Without a dispatcher at construction, nothing is ever connected.
  if (!dispatcher) return;
  _connections += dispatcher->OnAppPaused.Connect(
      [this](bool paused) { engine::World::Current().Raise(Paused, paused); });
  _connections += dispatcher->OnAppQuit.Connect([this] { engine::World::Current().Raise(Paused, true); });
}

}  // namespace framework
