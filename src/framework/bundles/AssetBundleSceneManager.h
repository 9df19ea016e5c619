#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "AbstractProgressBar.h"
#include "IAssetBundleManager.h"
#include "engine/Scenes.h"
#include "engine/Task.h"

namespace framework {

// A scene that comes in a bundle, and how to load it.
struct SceneInBundle {
  std::string bundleName;
  std::string sceneName;
  bool additive = false;
  engine::Ref<IProgressBar> dataLoadingProgressBar = {};
  std::vector<std::string> additionalBundlesToDownload = {};
  bool loadParallel = false;
  std::function<void()> onError = {};  // a bundle can't be loaded, and so the scene
};

// The game's way to its bundles, and to the scenes in them. A scene's bundles stay loaded while it is open.
class AssetBundleSceneManager {
 public:
  static void Initialize(engine::Ref<IAssetBundleManager> bundleManager);
  static engine::Ref<IAssetBundleManager> AssetBundleManager();
  static bool IsInitialized();  // the manager has its bundles
  static engine::Until WaitForInitialization() { return engine::Until(IsInitialized); }
  static bool IsBundlePreLoaded(const std::string& bundleName);  // with all that it needs

  using SceneLoad = std::shared_ptr<const engine::SceneLoading>;
  static void LoadScene(SceneInBundle scene, std::function<void(SceneLoad)> onStartLoadScene = nullptr);
  // Leaves the moment to the caller: the scene is loaded when `start` is called.
  static void LoadSceneEx(SceneInBundle scene,
                          std::function<void(std::function<SceneLoad()> start)> onStartLoad);

  // Brings bundles into the cache. When it calls back, they are no longer in memory.
  static void PreLoadBundle(std::vector<std::string> bundleNames, engine::Ref<IProgressBar> progressBar,
                            std::function<void()> onComplete, std::function<void()> onError,
                            bool loadParallel);
  static void LoadAndRetainBundles(std::vector<std::string> bundleNames,
                                   engine::Ref<IProgressBar> progressBar, std::function<void()> onComplete,
                                   std::function<void()> onError, bool loadParallel);
};

}  // namespace framework
