/*
 * Looks up the bundle of a scene that is known by its name alone, hands both names to the scene
 * loader and starts it. When that loader fails, the player is told, and a lobby goes on
 * downloading quietly.
 */
#include "SceneLoader.h"

#include <algorithm>

#include "app/services/GameConstants.h"
#include "app/slot_list/SlotPreloader.h"
#include "engine/World.h"
#include "engine/content/Settings.h"
#include "framework/texts/Locale.h"
#include "ui/windows/MessageBox.h"

namespace lobby {

REGISTER(SceneLoader)
REGISTER(SceneLoaderWrapper)
REGISTER_SETTINGS(ScenesBundlesInfo)

std::string ScenesBundlesInfo::GetBundleForScene(const std::string& sceneName) {
  const auto info = engine::World::Current().assets.Find<ScenesBundlesInfo>("ScenesBundlesInfo");
  // Missing settings give the same empty name as a scene that isn't listed.
  if (!info) return "";
  const auto found = std::ranges::find(info->scenesList, sceneName, &BundleInfo::scene);
  return found == info->scenesList.end() ? "" : found->bundle;
}

void SceneLoader::OnFailed() {
  // Without any patience a failure is passed over: neither a message nor a download follows.
  if (patience <= 0) return;
  ui::MessageBox::Tell("", framework::Locale::GetText("cannot_be_loaded"));
  auto* const preloader = app::ServiceProvider::slotPreloader.Find();
  if (preloader && app::GameConstants::IsLobby(sceneName))
    preloader->GetLoader(sceneName, bundleName).StartQuietly();
}

void SceneLoaderWrapper::OpenScene(const std::string& sceneName) {
  sceneLoader->sceneName = sceneName;
  // Set before the start. For an unknown scene the bundle's name is empty, and loading starts all
  // the same.
  sceneLoader->bundleName = ScenesBundlesInfo::GetBundleForScene(sceneName);
  sceneLoader->StartLoadScene();
}

}  // namespace lobby
