/*
 * Gathers bundles by name, widens the list with what they depend on, and turns it into a preloader
 * for those that aren't cached. The manager has to be initialized before a bundle is named. The
 * dependencies are taken from the bundles added so far, so a bundle added later needs another
 * AddDependantBundles. Build hands over the list, the internet service and the allowed pause as
 * they are at that moment.
 */
#include "AssetBundlesPreloadBuilder.h"

#include <algorithm>

#include "framework/log/Log.h"
#include "framework/values/Errors.h"

namespace framework {

// Lets Build return a usable preloader when nothing is missing: it is done from the start, even
// without StartLoad, so callers needn't handle null.
class AssetBundlesPreloadBuilder::EmptyCompletedPreloader : public IAssetBundlePreloader {
 public:
  int64_t BytesDownloaded() const override { return 0; }
  int64_t ContentLength() const override { return 0; }
  bool HasNetworkErrors() const override { return false; }
  bool IsDone() const override { return true; }
  bool InProgress() const override { return false; }
  void StartLoad() override {}
  AssetBundlePreloaderState Update() override { return AssetBundlePreloaderState::AllTaskCompleted; }
  void Dispose() override {}
};

AssetBundlesPreloadBuilder::AssetBundlesPreloadBuilder(engine::Ref<IAssetBundleManager> assetBundleManager)
    : _assetBundleManager(std::move(assetBundleManager)) {
  // Tests the member, since the parameter has already been moved from.
  if (!_assetBundleManager) throw ArgumentNullError("assetBundleManager");
}

void AssetBundlesPreloadBuilder::SetInternetAvailabilityService(
    std::shared_ptr<const IInternetAvailabilityService> service) {
  if (!service) throw ArgumentNullError("internetAvailabilityService");
  _internetAvailabilityService = std::move(service);
}

void AssetBundlesPreloadBuilder::AddBundleToDownload(const std::string& bundleName) {
  if (bundleName.empty()) throw ArgumentError("Value cannot be null or empty.", "bundleName");
  if (!_assetBundleManager->IsInitialized())
    throw InvalidOperationError("AssetBundleManager not initialized");
  const auto bundle = AssetBundleManagerExtension::GetBundle(_assetBundleManager, bundleName);
  if (!bundle) {
    Log::Error("Bundle not found: {0}", bundleName);
    throw InvalidOperationError("Bundle not found");
  }
  Add(bundle);
}

void AssetBundlesPreloadBuilder::AddDependantBundles() {
  // The list grows while it is walked, so indirect dependencies are found too: with A added, A
  // needing B and B needing C, it goes from one to three. The index stays valid when push_back
  // reallocates, and Add skips duplicates, so circles end as well.
  for (size_t i = 0; i < _addedBundles.size(); ++i)
    for (const auto& bundle : _addedBundles[i]->Dependencies()) Add(bundle);
}

void AssetBundlesPreloadBuilder::Add(const engine::Ref<IAssetBundle>& bundle) {
  if (!std::ranges::count(_addedBundles, bundle)) _addedBundles.push_back(bundle);
}

std::shared_ptr<IAssetBundlePreloader> AssetBundlesPreloadBuilder::Build() const {
  Bundles missing = _addedBundles;
  // Filters a copy, which leaves the builder's own list whole for another Build.
  std::erase_if(missing, [](const auto& bundle) { return bundle->IsThisBundleCached(); });
  if (missing.empty()) return std::make_shared<EmptyCompletedPreloader>();
  return std::make_shared<AssetBundlePreloader>(*_assetBundleManager, missing, _internetAvailabilityService,
                                                _allowedPauseInDataFlow);
}

}  // namespace framework
