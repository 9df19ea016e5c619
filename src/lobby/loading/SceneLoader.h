#pragma once

#include "BaseSceneLoader.h"

namespace lobby {

// Opens a slot machine or an event's scene, or the lobby again. Where its patience ends before the scene is
// downloaded, the player stays and reads so. A lobby is downloaded meanwhile, for the next try.
class SceneLoader : public BaseSceneLoader {
 public:
  std::vector<std::string> additionalBundlesToPreload;
  DESCRIBE(SceneLoader, (BaseSceneLoader), additionalBundlesToPreload)

 protected:
  std::vector<std::string> GetAdditionalBundlesToPreload() const override {
    return additionalBundlesToPreload;
  }
  void OnFailed() override;
};

// Settings: the bundles of the scenes that are opened by their names alone.
class ScenesBundlesInfo : public engine::Object {
 public:
  static std::string GetBundleForScene(const std::string& sceneName);  // empty for an unknown scene

  struct BundleInfo {
    std::string bundle;
    std::string scene;
    DESCRIBE(BundleInfo, (), bundle, scene)
  };
  std::vector<BundleInfo> scenesList;
  DESCRIBE(ScenesBundlesInfo, (), scenesList)
};

// Lets a button open a scene by its name.
class SceneLoaderWrapper : public engine::Component {
 public:
  void OpenScene(const std::string& sceneName);

  engine::Ref<SceneLoader> sceneLoader;
  DESCRIBE(SceneLoaderWrapper, (Component), sceneLoader, OpenScene)
};

}  // namespace lobby
