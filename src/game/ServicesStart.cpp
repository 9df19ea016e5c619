/*
 * Sets up the global components, waits for the services and then loads the next scene, at once or,
 * if a bundle is named, after the bundle manager is ready, too.
 */
#include "ServicesStart.h"

#include "app/services/GlobalComponents.h"
#include "app/services/ServiceProvider.h"
#include "engine/World.h"
#include "framework/bundles/AssetBundleSceneManager.h"

namespace game {

REGISTER(ServicesStart)

engine::Task<> ServicesStart::Start() {
  app::GlobalComponents::ForceInit();
  co_await app::ServiceProvider::WaitForInitialization();
  if (bundle.empty()) {
    GetWorld().scenes.Load(nextScene);
    co_return;
  }
  co_await framework::AssetBundleSceneManager::WaitForInitialization();
  framework::AssetBundleSceneManager::LoadScene({bundle, nextScene});
}

}  // namespace game
