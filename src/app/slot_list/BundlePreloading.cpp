/*
 * Downloads a bundle and those it depends on ahead of their use. Preload starts the work as a
 * coroutine and returns at once, without a word on how it ends.
 */
#include "BundlePreloading.h"

#include "app/connection/NetworkStateProvider.h"
#include "app/services/ServiceProvider.h"
#include "framework/bundles/AssetBundleSceneManager.h"
#include "framework/bundles/AssetBundlesPreloadBuilder.h"
#include "framework/frame/CoroutineHelper.h"
#include "framework/texts/StringUtils.h"

namespace app {

using Preloader = std::shared_ptr<framework::IAssetBundlePreloader>;

Preloader BundlePreloading::MakePreloader(const std::string& bundleName) {
  framework::AssetBundlesPreloadBuilder builder(framework::AssetBundleSceneManager::AssetBundleManager());
  builder.SetInternetAvailabilityService(
      std::make_shared<InternetAvailabilityFromNetworkState>(*ServiceProvider::networkStateProvider));
  builder.AddBundleToDownload(bundleName);
  builder.AddDependantBundles();
  return builder.Build();
}

// The preloader is taken by value: the coroutine has to hold it after Preload has returned.
static engine::Task<> Download(Preloader preloader) {
  using enum framework::AssetBundlePreloaderState;
  preloader->StartLoad();
  // Each check also calls Update on the preloader; any state but AllTaskCompleted keeps the
  // coroutine waiting.
  co_await engine::Until([preloader] { return preloader->Update() == AllTaskCompleted; });
}

void BundlePreloading::Preload(const std::string& bundleName) {
  if (!framework::StringUtils::IsEmptyOrZero(bundleName))
    framework::CoroutineHelper::Start(Download(MakePreloader(bundleName)));
}

}  // namespace app
