#include "ServicesStart.h"

#include "app/GlobalComponents.h"
#include "app/PerformanceStopwatch.h"
#include "app/ServiceProvider.h"
#include "engine/World.h"

namespace game {

REGISTER(ServicesStart)

engine::Task<> ServicesStart::Start() {
  app::GlobalComponents::ForceInit();
  co_await app::ServiceProvider::WaitForInitialization();
  app::PerformanceStopwatch::Start("slotLoading");
  GetWorld().scenes.Load(nextScene);
}

}  // namespace game
