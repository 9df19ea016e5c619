/*
 * Chooses which slot machine to download next and keeps one loader for each bundle.
 * PreloadNextSlot asks the name provider for candidates and starts a single quiet download. When
 * any of its loaders completes, the bundle is noted in _loaded and the choice is made again with
 * fresh information, so one download leads to the next. The chain ends when no candidate is left,
 * a refresh fails or a download is cancelled.
 */
#include "SlotPreloader.h"

#include "AssetBundleManagerInitializer.h"
#include "GetAvailableSlotsExCommand.h"
#include "SlotGameSlotsInfo.h"
#include "app/connection/NetworkStateProvider.h"
#include "app/services/ServiceInitializer.h"
#include "engine/World.h"
#include "framework/log/Log.h"
#include "framework/values/Errors.h"

namespace app {

using engine::Ref;

SlotPreloader::SlotPreloader(Ref<framework::IAssetBundleManager> assetBundleManager,
                             std::shared_ptr<INextSlotNameProvider> nextSlotNameProvider,
                             Ref<framework::IRequestStateListener> requestStateListener)
    : _assetBundleManager(std::move(assetBundleManager)),
      _requestStateListener(std::move(requestStateListener)) {
  if (!_assetBundleManager) throw framework::ArgumentNullError("assetBundleManager");
  ReplaceNameProvider(std::move(nextSlotNameProvider));
}

void SlotPreloader::ReplaceNameProvider(std::shared_ptr<INextSlotNameProvider> nextSlotNameProvider) {
  // The constructor comes through here too, so the provider is never null. When this throws, the
  // previous one stays in use.
  if (!nextSlotNameProvider) throw framework::ArgumentNullError("nextSlotNameProvider");
  _nextSlotNameProvider = std::move(nextSlotNameProvider);
}

ISlotBundleLoader& SlotPreloader::GetLoader(const std::string& sceneName, const std::string& bundleName) {
  // Nothing to download for a scene built into the app or a slot without names. This also keeps
  // out the empty bundle name that SlotBundleLoader rejects.
  if (sceneName.empty() || bundleName.empty() || engine::World::Current().scenes.IsBuiltIn(sceneName))
    return _zeroLoader;
  const auto known = _loaders.find(bundleName);
  // Found by bundle alone, so two scenes in one bundle share a loader.
  return known == _loaders.end() ? MakeLoader(bundleName) : *known->second;
}

SlotBundleLoader& SlotPreloader::MakeLoader(const std::string& bundleName) {
  // References handed out stay valid as more loaders are added, because a std::map doesn't move
  // its elements.
  auto& loader = _loaders[bundleName];
  loader = std::make_unique<SlotBundleLoader>(_assetBundleManager, bundleName, _requestStateListener);
  _connections += loader->OnLoadStart.Connect([this] { engine::World::Current().Raise(BundleLoadStart); });
  // The name is captured by copy, since the event fires long after this call.
  _connections += loader->OnLoadComplete.Connect([this, bundleName] { OnBundleLoaded(bundleName); });
  return *loader;
}

void SlotPreloader::OnBundleLoaded(const std::string& bundleName) {
  // Has to come before the next choice. If the cache has room for one of two slots, loading the
  // second drops the first; without this note the two would be downloaded in turn forever.
  _loaded.insert(bundleName);
  PreloadNextSlot(true);
  engine::World::Current().Raise(BundleLoadComplete);
}

void SlotPreloader::PreloadNextSlot(bool updateSlotsInfo) {
  // Without a cache a download made ahead of time couldn't be kept.
  if (!_assetBundleManager->IsCacheAvailable()) return;
  if (updateSlotsInfo)
    _nextSlotNameProvider->RefreshInfo(engine::IfAlive(this, &SlotPreloader::PreloadFirstMissing));
  else
    PreloadFirstMissing();
}

// Starts at most one download. With "a" loaded and "b" and "c" missing, "b" starts now and "c"
// follows once "b" completes. The provider's next slot has its turn only when no available slot
// lacks its own bundle.
void SlotPreloader::PreloadFirstMissing() {
  for (const std::string& name : _nextSlotNameProvider->AvailableSlots())
    if (auto* const loader = FindLoader(name); loader && !loader->IsThisBundleLoaded())
      return loader->StartQuietly();
  // No check for a loaded bundle here, because StartQuietly does nothing in that case.
  if (const auto next = _nextSlotNameProvider->NextSlot())
    if (auto* const loader = FindLoader(*next)) loader->StartQuietly();
}

// No loader for a slot that can't be downloaded, or was downloaded in this run.
ISlotBundleLoader* SlotPreloader::FindLoader(const std::string& slotName) {
  const SlotInfo* const slot = SlotGameSlotsInfo::Current().GetInfo(slotName);
  // The server may list slots that this client has no row for.
  if (!slot || _loaded.contains(slot->bundleName)) return nullptr;
  if (!framework::AssetBundleManagerExtension::GetBundle(_assetBundleManager, slot->bundleName))
    return nullptr;
  return &GetLoader(slot->sceneName, slot->bundleName);
}

namespace {

class VelmoraSlotsNextSlotNameProvider : public INextSlotNameProvider {
 public:
  explicit VelmoraSlotsNextSlotNameProvider(Ref<IGetAvailableSlotsEx> slots) : _slots(std::move(slots)) {}

  std::optional<std::string> NextSlot() const override {
    const auto data = _slots->CachedAvailableSlotsData();
    // Also none until the first list has arrived.
    return data ? data->nextAvailableSlot : std::nullopt;
  }
  std::vector<std::string> AvailableSlots() const override {
    std::vector<std::string> names;
    if (const auto data = _slots->CachedAvailableSlotsData())
      for (const SlotAvailabilityInfo& slot : data->slots)
        if (slot.isAvailable && !slot.vipSlot) names.push_back(slot.name);
    return names;
  }
  void RefreshInfo(std::function<void()> onComplete) override {
    // An error is only logged and onComplete is left uncalled, as the interface demands.
    _slots->GetAvailableSlots([onComplete = std::move(onComplete)](const auto&) { engine::Fire(onComplete); },
                              [](const std::string& error) { framework::Log::Error(error); });
  }

 private:
  Ref<IGetAvailableSlotsEx> _slots;
};

// For games that choose their next slots themselves.
class EmptyNextSlotNameProvider : public INextSlotNameProvider {
 public:
  std::optional<std::string> NextSlot() const override { return {}; }
  std::vector<std::string> AvailableSlots() const override { return {}; }
  void RefreshInfo(std::function<void()> onComplete) override { engine::Fire(onComplete); }
};

}  // namespace

static std::shared_ptr<INextSlotNameProvider> MakeNameProvider(ProjectType project,
                                                               Ref<IGetAvailableSlotsEx> slots) {
  if (project == ProjectType::VelmoraSlots)
    return std::make_shared<VelmoraSlotsNextSlotNameProvider>(std::move(slots));
  return std::make_shared<EmptyNextSlotNameProvider>();
}

// The services in Needs are in the same order as the parameters of the function that makes the
// preloader.
static const ServiceInitializer slotPreloaderInitializer(
    ServiceProvider::slotPreloader,
    Needs(ServiceProvider::projectType, ServiceProvider::availableSlotsInfo,
          ServiceProvider::assetBundleManager, ServiceProvider::networkStateProvider),
    [](ProjectType project, Ref<IGetAvailableSlotsEx> slots, Ref<framework::IAssetBundleManager> bundles,
       Ref<NetworkStateProvider> network) {
      return std::make_shared<SlotPreloader>(bundles, MakeNameProvider(project, slots),
                                             &network->requestStateListener);
    });

}  // namespace app
