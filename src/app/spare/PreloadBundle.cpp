/*
 * Starts background downloads early, each after waiting for what it depends on. Bundle management
 * must be ready before Preload is called, so that wait comes first in both tasks.
 */
#include "PreloadBundle.h"

#include "app/player/UserServices.h"
#include "app/services/ServiceProvider.h"
#include "app/slot_list/BundlePreloading.h"
#include "framework/bundles/AssetBundleSceneManager.h"

namespace app {

REGISTER(PreloadBundle)
REGISTER(PreloadSecondSlot)

using framework::AssetBundleSceneManager;

engine::Task<> PreloadBundle::PreloadFirst() {
  co_await AssetBundleSceneManager::WaitForInitialization();
  BundlePreloading::Preload(
      ServiceProvider::ChooseForProject(velmoraPrefab, cobbletonPrefab, duskwaterPrefab));
}

engine::Task<> PreloadSecondSlot::PreloadWhenKnown() {
  co_await AssetBundleSceneManager::WaitForInitialization();
  co_await ServiceProvider::userServices.WaitForInitialization();
  // The slots may still be missing after the user services are ready.
  co_await engine::Until([] { return ServiceProvider::userServices->Slots() != nullptr; });
  const SlotAvailabilityInfo* slot = ServiceProvider::userServices->Slots()->GetFirstUpperLevelSlot(1);
  // Without a matching slot, or a catalogue row for it, nothing is downloaded.
  if (slot && slot->Info()) BundlePreloading::Preload(slot->Info()->bundleName);
}

}  // namespace app
