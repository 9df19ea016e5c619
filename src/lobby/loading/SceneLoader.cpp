#include "SceneLoader.h"

#include <algorithm>

#include "engine/World.h"
#include "engine/content/Settings.h"

namespace lobby {

REGISTER(SceneLoader)
REGISTER(SceneLoaderWrapper)
REGISTER_SETTINGS(ScenesBundlesInfo)

std::string ScenesBundlesInfo::GetBundleForScene(const std::string& sceneName) {
  const auto info = engine::World::Current().assets.Find<ScenesBundlesInfo>("ScenesBundlesInfo");
  if (!info) return "";
  const auto found = std::ranges::find(info->scenesList, sceneName, &BundleInfo::scene);
  return found == info->scenesList.end() ? "" : found->bundle;
}

void SceneLoaderWrapper::OpenScene(const std::string& sceneName) {
  sceneLoader->sceneName = sceneName;
  sceneLoader->bundleName = ScenesBundlesInfo::GetBundleForScene(sceneName);
  sceneLoader->StartLoadScene();
}

}  // namespace lobby
