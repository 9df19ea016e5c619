#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>

#include "INextSlotNameProvider.h"
#include "SlotBundleLoader.h"
#include "app/services/ServiceProvider.h"

namespace app {

// Downloads slot machines before the player opens them, one after another, and tells how far they are.
class ISlotPreloader {
 public:
  virtual ~ISlotPreloader() = default;
  virtual ISlotBundleLoader& GetLoader(const std::string& sceneName, const std::string& bundleName) = 0;
  // Goes on by itself until there is nothing left that the player may want next.
  virtual void PreloadNextSlot(bool updateSlotsInfo) = 0;
  virtual void ReplaceNameProvider(std::shared_ptr<INextSlotNameProvider> nextSlotNameProvider) = 0;

  engine::Event<> BundleLoadStart;
  engine::Event<> BundleLoadComplete;
};

class SlotPreloader : public engine::Object, public ISlotPreloader {
 public:
  SlotPreloader(engine::Ref<framework::IAssetBundleManager> assetBundleManager,
                std::shared_ptr<INextSlotNameProvider> nextSlotNameProvider,
                engine::Ref<framework::IRequestStateListener> requestStateListener);

  ISlotBundleLoader& GetLoader(const std::string& sceneName, const std::string& bundleName) override;
  void PreloadNextSlot(bool updateSlotsInfo) override;
  void ReplaceNameProvider(std::shared_ptr<INextSlotNameProvider> nextSlotNameProvider) override;

 private:
  SlotBundleLoader& MakeLoader(const std::string& bundleName);
  void PreloadFirstMissing();
  ISlotBundleLoader* FindLoader(const std::string& slotName);
  void OnBundleLoaded(const std::string& bundleName);

  engine::Ref<framework::IAssetBundleManager> _assetBundleManager;
  std::shared_ptr<INextSlotNameProvider> _nextSlotNameProvider;
  engine::Ref<framework::IRequestStateListener> _requestStateListener;
  ZeroLoader _zeroLoader;
  std::map<std::string, std::unique_ptr<SlotBundleLoader>> _loaders;  // by bundle
  std::set<std::string> _loaded;  // in this run; the cache may have dropped them since
  engine::Connections _connections;
};

namespace ServiceProvider {
inline constexpr Service<ISlotPreloader> slotPreloader{"slotPreloader"};
}

}  // namespace app
