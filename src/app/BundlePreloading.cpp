/*
 * Downloads a named asset bundle and its dependencies in the background. Preload starts a
 * coroutine and returns at once, so the caller gets no word of the end.
 */
#include "BundlePreloading.h"

#include "NetworkStateProvider.h"
#include "ServiceProvider.h"
#include "framework/AssetBundleSceneManager.h"
#include "framework/AssetBundlesPreloadBuilder.h"
#include "framework/CoroutineHelper.h"
#include "framework/StringUtils.h"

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

// Taking the pointer by value keeps the preloader alive while the coroutine is suspended.
static engine::Task<> Download(Preloader preloader) {
  using enum framework::AssetBundlePreloaderState;
  preloader->StartLoad();
  // The wait itself calls Update, and ends when that returns AllTaskCompleted.
  co_await engine::Until([preloader] { return preloader->Update() == AllTaskCompleted; });
}

void BundlePreloading::Preload(const std::string& bundleName) {
  if (!framework::StringUtils::IsEmptyOrZero(bundleName))
    framework::CoroutineHelper::Start(Download(MakePreloader(bundleName)));
}

}  // namespace app
