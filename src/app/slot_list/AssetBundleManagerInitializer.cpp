/*
 * Brings up the asset bundle manager as a service. Start takes the settings from the prefab, lets
 * the server's configuration override them, drops the bundle cache of another game version and
 * then creates the manager with its error policy and cache configurator. The service is handed out
 * only when the manager says that it is initialized.
 */
#include "AssetBundleManagerInitializer.h"

#include <algorithm>

#include "AssetBundleErrorHandlingPolicy.h"
#include "app/connection/NetworkTransportSwitcher.h"
#include "app/player/UserInfo.h"
#include "app/services/Config.h"
#include "app/services/ServiceInitializer.h"
#include "app/services/SettingsPrefab.h"
#include "engine/platform/BundleCache.h"
#include "engine/platform/Preferences.h"
#include "framework/backend/WebRequest.h"
#include "framework/bundles/AssetBundleManager.h"
#include "framework/bundles/AssetBundleSceneManager.h"
#include "framework/device/Launchers.h"
#include "framework/frame/CoroutineHelper.h"
#include "framework/log/Log.h"

namespace app {

using namespace framework;
using engine::BundleCache;
using engine::Preferences;
using engine::Ref;

namespace {

// The game's own settings, where the server doesn't know better.
class AbmSettingsWithOverriddenAssetsUrl : public IAssetBundleManagerSettings {
 public:
  AbmSettingsWithOverriddenAssetsUrl(const SettingsPrefab& settings, const std::string& userId)
      : _settings(settings.assetBundleManagerSettings),
        _bundleUrlGetParameters("uid=" + URLUtil::Escape(userId)) {
    // The address is chosen in three steps: "assets.url" from the configuration, else the address
    // in the settings, else the server's address with a slash added.
    const std::string ownUrl = _settings->AssetsUrl();
    const std::string usualUrl = ownUrl.empty() ? settings.networkServiceSettings->ServerUrl() + "/" : ownUrl;
    const int secondsTimeout = Config::Info().GetInt32("webrequest.timeout", 10);
    _settings->SetAssetsUrl(Config::Info().GetString("assets.url", usualUrl));
    // Set on the class, so it isn't limited to the requests of this manager.
    WebRequest::SetSecondsTimeout(secondsTimeout);
    Log::Trace(
        "[ABMSettings] Change baseUrl to '{0}', set GET parameters to '{1}', "
        "WebRequest.secondsTimeout to '{2}'",
        _settings->AssetsUrl(), _bundleUrlGetParameters, secondsTimeout);
  }

  std::string ManifestName() const override { return _settings->ManifestName(); }
  std::string ServerBaseUrl() const override { return _settings->ServerBaseUrl(); }
  std::string BundleUrlGetParameters() const override { return _bundleUrlGetParameters; }
  // The constructor has already put everything in place, so there is nothing to wait for.
  bool IsReady() override { return true; }

 private:
  Ref<AssetBundleManagerSettings> _settings;
  const std::string _bundleUrlGetParameters;
};

class CacheConfigurator : public ICacheConfigurator {
 public:
  bool IsCacheAvailable() const override { return true; }
  // ConfigureCache reads its limits from Config, so a ready cache alone isn't enough.
  bool IsCacheReady() const override { return BundleCache::IsReady() && Config::IsInitialized(); }
  void ConfigureCache(const IAssetBundleManager&) override {
    // The expiry is in seconds: 7 days of 86400 make 604800. The largest size is in MiB: 1 << 20
    // of them are 1 TiB.
    constexpr int week = 604800, largest = 1 << 20;
    const int expirationDelay = Config::Info().GetInt32("cache.expirationDelay", week);
    // Clamped before the cast below: a negative size would turn into a huge unsigned one, and a
    // very large one would overflow in the shift.
    const int64_t mebibytes = std::clamp<int64_t>(Config::Info().GetInt64("cache.size", 512), 0, largest);
    BundleCache::SetExpiry(expirationDelay);
    // From MiB to bytes: 512 << 20 is 536870912.
    BundleCache::SetLargestSize(uint64_t(mebibytes) << 20);
    Log::Trace("[Caching] Disk usage: {0} MiB, Expire after: {1} s", mebibytes, expirationDelay);
  }
};

}  // namespace

// Another version of the game has other bundles.
static void CheckCacheVersion(const std::string& version) {
  constexpr auto key = "abm.cache.version";
  // With nothing stored the text is "0", so a first start with any other version clears the cache
  // too.
  if (Preferences::GetText(key, "0") == version) return;
  Preferences::SetText(key, version);
  Preferences::Save();
  if (!BundleCache::Clear()) Log::Error("Cache was not cleared");
}

static engine::Task<std::shared_ptr<AssetBundleManager>> Start(Ref<SettingsPrefab> prefab, Ref<UserInfo> user,
                                                               Ref<SystemConfigurationInfo>,
                                                               Ref<NetworkStateProvider> network) {
  const auto settings = prefab->assetBundleManagerSettings;
  if (!settings) throw InvalidOperationError("AssetBundleManagerSettings not set");
  const auto policy = std::make_shared<AssetBundleErrorHandlingPolicy>(&network->requestStateListener);
  network->assetBundleManagerInitializationStatus = policy.get();

  NetworkTransportSwitcher::Reset();
  // Has to come before the manager exists, so that it doesn't begin with bundles of another
  // version.
  CheckCacheVersion(settings->GetVersion());
  const auto manager = std::make_shared<AssetBundleManager>(
      &CoroutineHelper::Instance(),
      std::make_shared<AbmSettingsWithOverriddenAssetsUrl>(*prefab, user->UserId()));
  manager->Init(policy, std::make_shared<CacheConfigurator>());
  AssetBundleSceneManager::Initialize(manager.get());
  // The lambda holds the manager too, so it stays alive for as long as the wait lasts.
  co_await engine::Until([manager] { return manager->IsInitialized(); });
  co_return manager;
}

// In the order of Start's parameters. The system configuration is required although Start doesn't
// use the object itself.
static constexpr Needs needs(ServiceProvider::settings, ServiceProvider::userInfo,
                             ServiceProvider::systemConfiguration, ServiceProvider::networkStateProvider);
static const ServiceInitializer assetBundleManagerInitializer(ServiceProvider::assetBundleManager, needs,
                                                              Start);

}  // namespace app
