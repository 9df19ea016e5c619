#pragma once

#include <memory>
#include <string>
#include <vector>

#include "AssetBundlePreloader.h"

namespace framework {

// Collects what a scene needs and isn't in the cache yet:
//
//   AssetBundlesPreloadBuilder builder(manager);
//   builder.AddBundleToDownload("slots/pirates");
//   builder.AddDependantBundles();
//   const auto preloader = builder.Build();
class AssetBundlesPreloadBuilder {
 public:
  explicit AssetBundlesPreloadBuilder(engine::Ref<IAssetBundleManager> assetBundleManager);

  void SetInternetAvailabilityService(std::shared_ptr<const IInternetAvailabilityService> service);
  void SetAllowedPauseInDataFlow(double seconds) { _allowedPauseInDataFlow = seconds; }
  void AddBundleToDownload(const std::string& bundleName);
  void AddDependantBundles();  // of all that were added
  std::shared_ptr<IAssetBundlePreloader> Build() const;

 private:
  class EmptyCompletedPreloader;
  using Bundles = std::vector<engine::Ref<IAssetBundle>>;
  void Add(const engine::Ref<IAssetBundle>& bundle);

  engine::Ref<IAssetBundleManager> _assetBundleManager;
  Bundles _addedBundles;
  std::shared_ptr<const IInternetAvailabilityService> _internetAvailabilityService =
      std::make_shared<InternetAvailabilityService>();
  double _allowedPauseInDataFlow = 15;
};

}  // namespace framework
