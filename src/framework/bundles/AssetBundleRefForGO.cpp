/*
 * Loads a template through AssetBundleRef, puts one copy of it under its own object and tells the
 * callback and the target object. The copy and the loading flag together decide whether a call
 * delivers at once, does nothing or starts a load.
 */
#include "AssetBundleRefForGO.h"

#include "AssetBundleRef.h"
#include "AssetBundleSceneManager.h"
#include "framework/log/Log.h"
#include "framework/scene/GameObjectUtils.h"

namespace framework {

REGISTER(AssetBundleRefForGO)

void AssetBundleRefForGO::OnStart() {
  if (InstantiateOnStart) InstantiatePrefab();
}

void AssetBundleRefForGO::InstantiatePrefab() { InstantiateCustomPrefab(ObjectToInstantiate); }

void AssetBundleRefForGO::InstantiateCustomPrefab(const std::string& prefabPath,
                                                  std::function<void(engine::SceneObject&)> onComplete) {
  // With the copy in place nothing is loaded, and the path isn't looked at, even if it names
  // another template.
  if (_instance) return Deliver(onComplete);
  if (_loadInProgress) return;
  AssetBundleRef<engine::SceneObject> prefab(prefabPath);
  const auto instantiate = [this, onComplete = std::move(onComplete)](const engine::SceneObject& loaded) {
    _loadInProgress = false;
    _instance = &GameObjectUtils::AddChildSimple(Owner(), loaded, true, false);
    Deliver(onComplete);
  };
  _loadInProgress = true;
  try {
    prefab.LoadAsset(AssetBundleSceneManager::AssetBundleManager(), &Owner(), IfAlive(this, instantiate),
                     IfAlive(this, [this] { _loadInProgress = false; }));
  } catch (...) {
    // LoadAsset throws at once for a malformed path or an unknown bundle. If the flag stayed set,
    // every later call would return early.
    _loadInProgress = false;
    throw;
  }
}

void AssetBundleRefForGO::Deliver(const std::function<void(engine::SceneObject&)>& onComplete) {
  Fire(onComplete, *_instance);
  if (!SendMessageTarget || SendMessageMethodName.empty()) return;
  if (!SendMessageTarget->Call(SendMessageMethodName))
    Log::Error(*SendMessageTarget, "Nobody has the operation " + SendMessageMethodName);
}

}  // namespace framework
