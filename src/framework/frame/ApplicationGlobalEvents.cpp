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
  if (std::exchange(events->installed, true)) return;
  engine::World& world = engine::World::Current();
  events->paused = world.Paused.Connect(
      [&world](bool paused) { world.Raise(paused ? events->OnPause : events->OnResume); });
}
engine::Event<>& ApplicationGlobalEvents::OnPause() { return events->OnPause; }
engine::Event<>& ApplicationGlobalEvents::OnResume() { return events->OnResume; }

}  // namespace framework
