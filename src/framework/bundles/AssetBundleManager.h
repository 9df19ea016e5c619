#pragma once

#include <memory>
#include <string>

#include "AssetBundleManagerSettings.h"
#include "IAssetBundleManager.h"
#include "IErrorHandlingPolicy.h"
#include "engine/Component.h"

namespace framework {

// Says how the cache of downloaded bundles is to be kept.
class ICacheConfigurator {
 public:
  virtual ~ICacheConfigurator() = default;
  virtual bool IsCacheAvailable() const = 0;
  virtual bool IsCacheReady() const = 0;
  virtual void ConfigureCache(const IAssetBundleManager& manager) = 0;  // the manifest is read
};

class DefaultCacheConfigurator : public ICacheConfigurator {
 public:
  // Bundles go when nobody used them for so many seconds; all together may take so many times their size.
  DefaultCacheConfigurator(int expirationDelay, int sizeMultiplier);
  bool IsCacheAvailable() const override { return true; }
  bool IsCacheReady() const override;
  void ConfigureCache(const IAssetBundleManager& manager) override;

 protected:
  virtual void SetupCacheSize(int64_t allBundlesSize);

 private:
  const int _expirationDelay;
  const int _sizeMultiplier;
};

class IAssetBundleManagerWithInit : public virtual IAssetBundleManager {
 public:
  virtual bool InitInProgress() const = 0;
  virtual void Init(std::shared_ptr<IErrorHandlingPolicy> errorHandlingPolicy,
                    std::shared_ptr<ICacheConfigurator> caching) = 0;
};

// Reads the manifest from the assets server and makes the bundles that it lists. The bundles go with the
// manager.
//
//   _manager = std::make_unique<AssetBundleManager>(behaviour, settings);
//   _manager->Init(std::make_shared<Policy>());
//   co_await engine::Until([this] { return _manager->IsInitialized(); });
class AssetBundleManager : public engine::Object, public IAssetBundleManagerWithInit {
 public:
  static constexpr int CACHE_SIZE_MULTIPLIER = 8;
  static constexpr int CACHING_EXPIRATION_DELAY = 2592000;  // seconds: 30 days

  // The component runs its tasks, and has to stand as long as there are bundles to load.
  AssetBundleManager(engine::Ref<engine::Component> taskHost,
                     std::shared_ptr<IAssetBundleManagerSettings> settings);
  AssetBundleManager(engine::Ref<engine::Component> taskHost, std::string serverBaseUrl,
                     std::string manifestName);

  // Once; again only if the policy gave up.
  void Init(std::shared_ptr<IErrorHandlingPolicy> errorHandlingPolicy,
            std::shared_ptr<ICacheConfigurator> caching = nullptr) override;
  bool InitInProgress() const override { return _initialization.IsRunning() && !_isInitialized; }
  bool IsInitialized() const override { return _isInitialized; }
  bool IsCacheAvailable() const override { return _isCacheAvailable; }
  const AssetBundles* AllBundles() const override { return _allBundles.get(); }
  std::string BuildUrlForBundle(const IAssetBundle& bundle) const override;
  void Refresh() override;

 private:
  using Policy = std::shared_ptr<IErrorHandlingPolicy>;

  engine::Task<> Initialize(Policy policy, std::shared_ptr<ICacheConfigurator> caching);
  engine::Task<> LoadManifest(Policy policy);
  bool MustAskAgain(const std::string& url, const engine::HttpReply& reply, const Policy& policy);
  void DeserializeManifest(const Json& json, const Policy& policy);
  engine::Task<> ReadNewManifest();
  std::string GetDownloadUrl(std::string_view relativeUrl) const;

  engine::Ref<engine::Component> _taskHost;
  std::shared_ptr<IAssetBundleManagerSettings> _settings;
  std::unique_ptr<AssetBundles> _allBundles;
  bool _isInitialized = false;
  bool _isCacheAvailable = false;
  Policy _policy;
  engine::TaskHandle _initialization, _refresh;
  engine::Connection _refused;
};

}  // namespace framework
