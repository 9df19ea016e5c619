/*
 * Loads bundles in groups and ties each group to the scene it was loaded for. A coroutine waits
 * for the group and then either hands it on or unloads it and reports the failure. For a scene,
 * the group is stored under the scene's name just before the scene starts to load, and is released
 * when that scene is unloaded or fails to load. Preloading takes the same path but releases the
 * group as soon as it is complete. Initialize has to come first, since groups look up their
 * bundles in that manager.
 */
#include "AssetBundleSceneManager.h"

#include <algorithm>
#include <deque>
#include <map>

#include "AssetBundleSceneManagerBundleLoader.h"
#include "engine/World.h"
#include "framework/frame/CoroutineHelper.h"
#include "framework/log/Log.h"
#include "framework/values/Errors.h"

namespace framework {

namespace {

using Group = std::shared_ptr<AssetBundleSceneManagerBundleLoader>;

// The bundles of the open scenes. A scene that is loaded several times has several groups.
class SceneLoaders {
 public:
  void Add(const std::string& scene, Group group) { _groups[scene].push_back(std::move(group)); }
  // The group is taken by value on purpose: OnSceneUnloaded passes the front element, which the
  // erase destroys before Unload is called.
  void Release(const std::string& scene, Group group) {
    std::erase(_groups[scene], group);
    group->Unload();
  }

 private:
  void OnSceneUnloaded(const std::string& scene) {
    // The oldest group goes first. A scene that was opened without a group finds the list empty
    // once the others are gone, and nothing is released.
    if (const auto& groups = _groups[scene]; !groups.empty()) Release(scene, groups.front());
  }

  std::map<std::string, std::deque<Group>> _groups;
  // Declared after the map, so it is destroyed before it.
  engine::Connection _unloaded = engine::World::Current().scenes.SceneUnloaded.Connect(
      [this](const std::string& scene) { OnSceneUnloaded(scene); });
};

const engine::PerWorld<SceneLoaders> sceneLoaders;
const engine::PerWorld<engine::Ref<IAssetBundleManager>> bundleManager;

}  // namespace

void AssetBundleSceneManager::Initialize(engine::Ref<IAssetBundleManager> manager) {
  if (!manager) throw ArgumentNullError("bundleManager");
  *bundleManager = std::move(manager);
}
engine::Ref<IAssetBundleManager> AssetBundleSceneManager::AssetBundleManager() { return *bundleManager; }
bool AssetBundleSceneManager::IsInitialized() { return *bundleManager && (*bundleManager)->IsInitialized(); }

bool AssetBundleSceneManager::IsBundlePreLoaded(const std::string& bundleName) {
  const auto bundle = AssetBundleManagerExtension::GetBundle(*bundleManager, bundleName);
  if (!bundle) throw ArgumentError("Bundle not found: " + bundleName, "bundleName");
  return bundle->IsBundleCached();
}

// The coroutine owns its share of the group, which keeps the group alive while it waits. After
// success the group lives on only if `onComplete` keeps it; otherwise its destructor unloads the
// bundles.
static engine::Task<> Load(Group group, std::function<void(Group)> onComplete, std::function<void()> onError,
                           bool loadParallel) {
  co_await group->LoadAndRetain(loadParallel);
  if (!group->HasErrors()) co_return onComplete(std::move(group));
  // Unloaded before the caller hears of it, so that `onError` may start the same load again.
  group->Unload();
  engine::Fire(onError);
}

static void LoadAndRetainBundlesInternal(const std::vector<std::string>& bundleNames,
                                         engine::Ref<IProgressBar> progressBar,
                                         std::function<void(Group)> onComplete, std::function<void()> onError,
                                         bool loadParallel) {
  const auto group =
      std::make_shared<AssetBundleSceneManagerBundleLoader>(std::move(progressBar), *bundleManager);
  // An unknown name throws here, straight to the caller and before any bundle is retained.
  // `onError` isn't called then.
  for (const auto& name : bundleNames) group->Add(name);
  CoroutineHelper::Start(Load(group, std::move(onComplete), std::move(onError), loadParallel));
}

void AssetBundleSceneManager::LoadAndRetainBundles(std::vector<std::string> bundleNames,
                                                   engine::Ref<IProgressBar> progressBar,
                                                   std::function<void()> onComplete,
                                                   std::function<void()> onError, bool loadParallel) {
  // Despite the name of the method, the hold ends before `onComplete` runs, so a caller who needs
  // the bundles in memory has to load them again.
  const auto release = [onComplete = std::move(onComplete)](const Group& group) {
    group->Unload();
    engine::Fire(onComplete);
  };
  LoadAndRetainBundlesInternal(bundleNames, std::move(progressBar), release, std::move(onError),
                               loadParallel);
}
void AssetBundleSceneManager::PreLoadBundle(std::vector<std::string> bundleNames,
                                            engine::Ref<IProgressBar> progressBar,
                                            std::function<void()> onComplete, std::function<void()> onError,
                                            bool loadParallel) {
  LoadAndRetainBundles(std::move(bundleNames), std::move(progressBar), std::move(onComplete),
                       std::move(onError), loadParallel);
}

// A scene that can't be loaded is never unloaded either.
static engine::Task<> WatchFailure(AssetBundleSceneManager::SceneLoad loading, Group group,
                                   std::function<void()> onError) {
  co_await engine::Until([loading] { return loading->isDone; });
  if (loading->error.empty()) co_return;
  // Releases this very group, not the oldest of that name, because another copy of the scene may
  // be open and still need its own.
  sceneLoaders->Release(loading->name, group);
  engine::Fire(onError);
}

static AssetBundleSceneManager::SceneLoad LoadSceneAsync(const SceneInBundle& scene, const Group& group) {
  Log::Trace("[SceneManager] Load Scene {0}", scene.sceneName);
  // Stored before the load begins. If the load closes an open scene of the same name, the older
  // group at the front goes and the new one stays.
  sceneLoaders->Add(scene.sceneName, group);
  engine::Scenes& scenes = engine::World::Current().scenes;
  auto loading = scene.additive ? scenes.LoadAdditive(scene.sceneName) : scenes.Load(scene.sceneName);
  CoroutineHelper::Start(WatchFailure(loading, group, scene.onError));
  return loading;
}

static void LoadBundlesOf(const SceneInBundle& scene, std::function<void(Group)> onComplete) {
  // The scene's own bundle comes first. A name that is repeated among the additional ones does no
  // harm, since the group keeps each bundle once.
  std::vector<std::string> names{scene.bundleName};
  std::ranges::copy(scene.additionalBundlesToDownload, std::back_inserter(names));
  LoadAndRetainBundlesInternal(names, scene.dataLoadingProgressBar, std::move(onComplete), scene.onError,
                               scene.loadParallel);
}

void AssetBundleSceneManager::LoadScene(SceneInBundle scene,
                                        std::function<void(SceneLoad)> onStartLoadScene) {
  Log::Trace("[ABSM] Load Scene {0}", scene.sceneName);
  LoadBundlesOf(scene, [scene, onStartLoadScene = std::move(onStartLoadScene)](const Group& group) {
    // The scene is loaded even without a callback, because the argument is evaluated before Fire
    // looks at the function.
    engine::Fire(onStartLoadScene, LoadSceneAsync(scene, group));
  });
}

void AssetBundleSceneManager::LoadSceneEx(SceneInBundle scene,
                                          std::function<void(std::function<SceneLoad()> start)> onStartLoad) {
  Log::Trace("[ABSM] Load Scene Ex {0}", scene.sceneName);
  LoadBundlesOf(scene, [scene, onStartLoad = std::move(onStartLoad)](const Group& group) {
    // `start` shares the group, so the bundles stay loaded while the caller keeps it. If the last
    // copy is dropped without a call, the group's destructor unloads them.
    const auto start = [scene, group] { return LoadSceneAsync(scene, group); };
    if (onStartLoad)
      onStartLoad(start);
    else
      start();
  });
}

}  // namespace framework
