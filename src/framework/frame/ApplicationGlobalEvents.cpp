/*
 * Splits the world's Paused event into one event for leaving and one for coming back. Nothing is
 * raised until Init has connected the two, and each world has its own events.
 */
#include "ApplicationGlobalEvents.h"

#include <utility>

#include "engine/World.h"

namespace framework {

namespace {

struct GlobalEvents {
  engine::Event<> OnPause;
  engine::Event<> OnResume;
  bool installed = false;
  engine::Connection paused;
};

}  // namespace

static const engine::PerWorld<GlobalEvents> events;

void ApplicationGlobalEvents::Init() {
  // Further calls in the same world do nothing, so a single connection is kept.
  if (std::exchange(events->installed, true)) return;
  events->paused = engine::World::Current().Paused.Connect(
      [](bool paused) { engine::World::Current().Raise(paused ? events->OnPause : events->OnResume); });
}
engine::Event<>& ApplicationGlobalEvents::OnPause() { return events->OnPause; }
engine::Event<>& ApplicationGlobalEvents::OnResume() { return events->OnResume; }

}  // namespace framework
