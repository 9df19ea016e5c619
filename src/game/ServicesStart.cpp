#include "ServicesStart.h"

#include "app/services/GlobalComponents.h"
#include "app/services/ServiceProvider.h"
#include "engine/World.h"

namespace game {

REGISTER(ServicesStart)

engine::Task<> ServicesStart::Start() {
  app::GlobalComponents::ForceInit();
  co_await app::ServiceProvider::WaitForInitialization();
  GetWorld().scenes.Load(nextScene);
}

}  // namespace game
