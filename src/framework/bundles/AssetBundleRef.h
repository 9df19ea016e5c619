#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "IAssetBundleManager.h"
#include "engine/SceneObject.h"
#include "engine/World.h"
#include "framework/values/Errors.h"

namespace framework {

// The name of an asset in a bundle, as in "slots/pirates:ship".
class AssetBundleRefName {
 public:
  explicit AssetBundleRefName(std::string_view refSting);
  AssetBundleRefName(std::string_view bundle, std::string_view asset);

  const std::string& BundleName() const { return _bundleName; }
  const std::string& AssetName() const { return _assetName; }
  std::string ToString() const { return _bundleName + ":" + _assetName; }

 protected:
  static std::string NameOf(std::string_view assetName, const IAssetBundle& bundle);  // which is loaded

  using Manager = engine::Ref<IAssetBundleManager>;
  using Owner = engine::Ref<engine::SceneObject>;

  static void Require(const Manager& assetBundleManager, const Owner& owner);
  // Lets the owner hold the loaded bundle and then calls back; not at all when the owner went meanwhile.
  void LoadBundle(const Manager& assetBundleManager, const Owner& owner,
                  std::function<void(IAssetBundle&)> onLoaded, std::function<void()> onError) const;

 private:
  std::string _bundleName;
  std::string _assetName;
};

// An asset in a bundle, which is loaded when it is asked for.
//
//   AssetBundleRef<SceneObject> ship("slots/pirates:ship");
//   ship.LoadAsset(AssetBundleSceneManager::AssetBundleManager(), &Owner(), IfAlive(this, &Shop::Show));
template <class T>
class AssetBundleRef : public AssetBundleRefName {
 public:
  using AssetBundleRefName::AssetBundleRefName;

  // The bundle stays loaded until the owner is destroyed.
  void LoadAsset(const Manager& assetBundleManager, const Owner& owner, std::function<void(T&)> onSuccess,
                 std::function<void()> onError = nullptr) {
    Require(assetBundleManager, owner);
    if (!onSuccess) throw ArgumentNullError("onSuccess");
    const auto deliver = [ref = _ref, name = AssetName(), onSuccess](const IAssetBundle& bundle) {
      *ref = &LoadAssetFromBundle(name, bundle);
      onSuccess(**ref);
    };
    if (*_ref)
      onSuccess(**_ref);
    else
      LoadBundle(assetBundleManager, owner, deliver, std::move(onError));
  }

  // The bundle must be loaded. A component is found on the template of that name.
  static T& LoadAssetFromBundle(std::string_view assetName, const IAssetBundle& bundle);

 private:
  std::shared_ptr<engine::Ref<T>> _ref = std::make_shared<engine::Ref<T>>();  // the callbacks fill it too
};

template <class T>
T& AssetBundleRef<T>::LoadAssetFromBundle(std::string_view assetName, const IAssetBundle& bundle) {
  const std::string name = NameOf(assetName, bundle);
  engine::Assets& assets = engine::World::Current().assets;
  if (const auto asset = assets.Find<T>(name)) return *asset;
  const auto prefab = assets.Find<engine::SceneObject>(name);
  if (!prefab) throw InvalidOperationError("Asset not found: " + std::string(assetName));
  if (const auto component = prefab->template Get<T>()) return *component;
  throw InvalidOperationError("Cant load asset: " + std::string(assetName));
}

}  // namespace framework
