/*
 * Brings a running event into the bank from its asset bundle. One controller watches for the
 * event's start and end, loads its banner and hands it to the window's banner container. The other
 * gives the slots container the event's prefabs when asked, and closes the window when the event
 * ends.
 */
#include "EventInBank.h"

#include "BankWindow.h"
#include "engine/Answer.h"
#include "engine/World.h"
#include "framework/bundles/AssetBundleRef.h"
#include "framework/bundles/AssetBundleSceneManager.h"
#include "framework/log/Log.h"

namespace commerce {

using namespace engine;
using framework::AssetBundleSceneManager;
using framework::Log::Error;

static bool Exists(const std::string& bundle) {
  return bool(framework::AssetBundleManagerExtension::GetBundle(AssetBundleSceneManager::AssetBundleManager(),
                                                                bundle));
}

void EventBankBannerController::OnUpdate() {
  // Acts on a change alone. A banner that can't be loaded is thus not tried again until the event
  // has ended and begun anew.
  if (_isActive == HasActiveEvent()) return;
  _isActive = !_isActive;
  if (_isActive)
    LoadBanner();
  else
    Owner().FindAbove<BankWindow>()->bankWindowBannerContainer->HideBanner(EventId());
}

void EventBankBannerController::LoadBanner() {
  const EventBankNames names = Names();
  if (!Exists(names.bundle)) return Error("Bundle for event " + EventId() + " is not found.");
  framework::AssetBundleRef<SceneObject>(names.bundle, names.banner)
      .LoadAsset(AssetBundleSceneManager::AssetBundleManager(), &Owner(),
                 IfAlive(this, &EventBankBannerController::ShowBanner));
}

void EventBankBannerController::ShowBanner(SceneObject& full) {
  // The event may have ended while the banner was loading.
  if (!_isActive) return;
  const EventBankNames names = Names();
  auto& banners = *Owner().FindAbove<BankWindow>()->bankWindowBannerContainer;
  // The name joins bundle and asset, as in "fair:small". Without this form the banner can't share
  // its place.
  const auto bottom = GetWorld().assets.Find<SceneObject>(names.bundle + ":" + names.bottomBanner);
  if (!bottom) framework::Log::Warning("The banner of " + EventId() + " has no small form");
  banners.ShowBanner(EventId(), {.full = &full, .bottom = bottom}, Priority());
  // Fills the copies, which exist only after ShowBanner, and leaves the templates as they are.
  // Hidden forms are filled too, so they are ready when Arrange switches.
  for (const auto& banner : banners.GetBanners(EventId())) UpdateBannerData(*banner);
}

Task<Ref<SlotPrefabsCollection>> BaseEventBankWindowController::GetPrefabs() {
  if (!HasActiveEvent()) co_return nullptr;
  const EventBankNames names = Names();
  if (!Exists(names.bundle)) {
    Error("Bundle for " + names.bundle + " event bank is not found.");
    co_return nullptr;
  }
  // Turns the two callbacks of the loading into something to await; a failure becomes null, and
  // the bank keeps its own look.
  const Answer<Ref<SlotPrefabsCollection>> answer;
  framework::AssetBundleRef<SlotPrefabsCollection>(names.bundle, names.slotPrefabs)
      .LoadAsset(
          AssetBundleSceneManager::AssetBundleManager(), &Owner(),
          [found = answer.Success()](SlotPrefabsCollection& prefabs) { found(&prefabs); }, answer.Failure());
  co_return (co_await answer).value_or(nullptr);
}

void BaseEventBankWindowController::OnUpdate() {
  // Needs an earlier update that saw the event running, so a bank opened without one stays open.
  if (_isActive && !HasActiveEvent()) Owner().FindAbove<BankWindow>()->Close();
  _isActive = HasActiveEvent();
}

}  // namespace commerce
