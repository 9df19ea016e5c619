/*
 * Turns a text such as "slots/pirates:ship" into a bundle name and an asset name, and loads that
 * bundle on behalf of an owner. LoadBundle asks the manager for the bundle and passes the loaded
 * one to Deliver, which gives the owner its own hold, calls back and then returns the hold of the
 * load.
 */
#include "AssetBundleRef.h"

#include <algorithm>

#include "BundleRefHolder.h"
#include "engine/Scalar.h"
#include "framework/log/Log.h"

namespace framework {

AssetBundleRefName::AssetBundleRefName(std::string_view refSting) {
  if (refSting.empty()) throw ArgumentNullError("refSting");
  // Exactly one colon is allowed, so "ship" and "a:b:c" both throw. ":ship" gets past this check,
  // but the other constructor rejects its empty bundle name.
  const size_t colon = refSting.find(':');
  if (colon == refSting.npos || colon != refSting.rfind(':')) {
    Log::Trace("[AssetBundleRef] refSting = {0}", refSting);
    throw ArgumentError("Wrong refString", "refSting");
  }
  *this = AssetBundleRefName(refSting.substr(0, colon), refSting.substr(colon + 1));
}

AssetBundleRefName::AssetBundleRefName(std::string_view bundle, std::string_view asset)
    : _bundleName(engine::LowerCase(bundle)), _assetName(engine::LowerCase(asset)) {
  if (bundle.empty()) throw ArgumentError("Value cannot be null or empty.", "bundle");
  if (asset.empty()) throw ArgumentError("Value cannot be null or empty.", "asset");
  // "Icons\Ship" becomes "icons/ship". Only the asset name is treated so; a backslash in the
  // bundle name stays.
  std::ranges::replace(_assetName, '\\', '/');
}

std::string AssetBundleRefName::NameOf(std::string_view assetName, const IAssetBundle& bundle) {
  if (assetName.empty()) throw ArgumentError("Value cannot be null or empty.", "assetName");
  if (!bundle.AssetBundle()) throw ArgumentError("Bundle not loaded", "bundle");
  return bundle.BundleName() + ":" + std::string(assetName);
}

// What is wrong with the bundle or the asset is reported, and the load gives its hold back in any case.
static void Deliver(IAssetBundle& bundle, const engine::Ref<engine::SceneObject>& owner,
                    const std::function<void(IAssetBundle&)>& onLoaded,
                    const std::function<void()>& onError) {
  bool failed = false;
  try {
    if (!bundle.AssetBundle()) throw ArgumentError("Bundle not loaded", "bundle");
    // The owner's hold comes before the Unload below, so the bundle isn't let go between the two.
    BundleRefHolder::RetainAndRegisterForUnloadIfNotRegistered(owner, &bundle);
    onLoaded(bundle);
  } catch (const std::exception&) {
    engine::World::Current().ReportError();
    failed = true;
  }
  bundle.Unload();
  // Called after the hold is given back and outside the try block. An exception from `onLoaded`
  // leads here too.
  if (failed) engine::Fire(onError);
}

void AssetBundleRefName::Require(const Manager& assetBundleManager, const Owner& owner) {
  if (!assetBundleManager) throw ArgumentNullError("assetBundleManager");
  if (!owner) throw ArgumentNullError("owner");
  if (owner->IsDestroyed()) throw DisposedError("owner");
}

void AssetBundleRefName::LoadBundle(const Manager& assetBundleManager, const Owner& owner,
                                    std::function<void(IAssetBundle&)> onLoaded,
                                    std::function<void()> onError) const {
  Log::Trace("[ABR] Load asset: '{0}', from bundle: {1}", _assetName, _bundleName);
  const auto bundle = AssetBundleManagerExtension::GetBundle(assetBundleManager, _bundleName);
  // An unknown bundle throws to the caller at once, whereas a failed load is told later through
  // `onError`.
  if (!bundle) throw InvalidOperationError("Bundle not found: " + _bundleName);
  const auto deliver = [owner, onLoaded = std::move(onLoaded),
                        onError = std::move(onError)](IAssetBundle& loaded) {
    // The owner may be destroyed while the bundle loads. Then neither callback runs and only the
    // hold is returned.
    if (owner && !owner->IsDestroyed())
      Deliver(loaded, owner, onLoaded, onError);
    else
      loaded.Unload();
  };
  bundle->LoadAndRetain(deliver, true);
}

}  // namespace framework
