/*
 * Runs the tile of one slot, from its look to the opening of its scene. SetupNewInfo or ShowAlone
 * stores a binding, and Setup draws everything from it: closed, locked, to be downloaded or ready.
 * The buttons call back into the tile, where a tap starts the download or joins one that runs, and
 * EnterAfterDownload then opens the scene by itself if the player still wants it. Loaders and
 * progress come from the binding's manager, so nothing may use them before there is a binding.
 */
#include "LobbyItem.h"

#include "PlayLockAnimationData.h"
#include "app/player/UserServices.h"
#include "app/reports/InitializationFunnel.h"
#include "app/services/GameConstants.h"
#include "engine/World.h"
#include "framework/log/Log.h"
#include "lobby/LobbyController.h"
#include "lobby/hud/IDisplayFeatures.h"
#include "ui/screen/ScreenLock.h"
#include "ui/windows/WindowManager.h"

namespace lobby {

REGISTER(LobbyItem)
REGISTER(LobbyItemElement)

using namespace engine;

void LobbyItem::OnCreate() {
  app::SlotBundleLoader::ClearQueue();
  // Enter switches the slots off before the scene loads. If the loader gives up, they have to be
  // switched on again, or the player would stay in a lobby that can't be tapped.
  _failure = sceneLoader->OnGivenUp.Connect([this] {
    if (_controller) _controller->EnableSlots(true);
  });
}

void LobbyItem::SetupNewInfo(Binding binding, bool force) {
  if (!force && GetSlotName() == binding.info.name) return;
  // Setup asks this manager for the loader without a further check.
  if (!binding.progressManager) throw framework::InvalidOperationError("ProgressManager is null");
  // Compared before the binding is replaced. A wait for the former slot would otherwise open the
  // new one, while a forced refresh of the same slot lets its wait go on.
  if (GetSlotName() != binding.info.name) _download.Stop();
  _binding = std::move(binding);
  _binding.info.isAvailable |= _binding.openToAll;
  const app::SlotInfo* const slot = _binding.info.Info();
  sceneLoader->sceneName = slot ? slot->sceneName : "";
  sceneLoader->bundleName = slot ? slot->bundleName : "";
  Setup();
}

void LobbyItem::ShowAlone(const std::string& slot, std::function<void()> open) {
  // Made once and kept for later calls, so the tile isn't connected to the same signals twice.
  if (!_ownProgress) {
    _ownProgress = std::make_shared<LobbyProgressManager>();
    _downloadsOfOwn += _ownProgress->BundleLoadStart.Connect([this] { UpdateItem(); });
    _downloadsOfOwn += _ownProgress->BundleLoadComplete.Connect([this] { UpdateItem(); });
  }
  const auto* const slots = app::ServiceProvider::userServices->Slots();
  const auto* const known = slots ? slots->GetSlotInfo(slot) : nullptr;
  // A slot that isn't known, or a list that isn't there yet, leaves empty data with the name and
  // the permission to open.
  app::SlotAvailabilityInfo info = known ? *known : app::SlotAvailabilityInfo();
  info.name = slot;
  info.isAvailable = true;
  SetupNewInfo({.info = std::move(info),
                .progressManager = _ownProgress,
                .hideHints = [this] { HideHint(); },
                .comingSoonInfo = std::nullopt,
                .open = std::move(open)},
               true);
}

void LobbyItem::UpdateItem() {
  if (_binding.progressManager) Setup();
}

app::ISlotBundleLoader& LobbyItem::Loader() const {
  return _binding.progressManager->GetLoader(sceneLoader->sceneName, sceneLoader->bundleName);
}

void LobbyItem::Setup() {
  const app::SlotAvailabilityInfo& info = _binding.info;
  buttons->Reset({.name = info.name,
                  .level = info.level,
                  .clickOnLock = [this](bool showHint) { PressLockBtn(showHint); },
                  .downloadSlotBundle = [this](bool showHint) { PressDownloadBtn(showHint); },
                  .pressPlayButton = [this] { LoadScene(); },
                  .isAwaited = [this] { return _download.IsRunning(); }},
                 Loader().InProgress());
  const ComingSoonInfo shown = Shown();
  UpdateIcon(shown.icon, shown.aditionalIcons);
  if (iconComingSoon) iconComingSoon->SetActive(shown.icon.empty());
  if (soonSign) soonSign->SetActive(IsComingSoon());
  if (openToAllBadge) openToAllBadge->SetActive(_binding.openToAll);
  if (_binding.noInteractionState || IsComingSoon()) {
    ToDisabledState();
  } else {
    SetUsable(true);
    HandleItemLock();
    UpdateProgressState();
  }
  for (const auto& element : Owner().FindAll<LobbyItemElement>()) Setup(*element);
}

// One that fails doesn't close the slot.
void LobbyItem::Setup(LobbyItemElement& element) const {
  // Marks the element as served, so that its own OnStart doesn't set it up again.
  element._knowsSlot = true;
  GetWorld().Guard([&] { element.Setup(_binding.info, IsComingSoon(), _binding.noInteractionState); });
}

// Catches up an element that joins the tile after Setup has gone through them all. Without a
// binding there is nothing to tell yet; the next Setup will reach it.
void LobbyItemElement::OnStart() {
  if (const auto tile = Owner().FindAbove<LobbyItem>(); !_knowsSlot && tile && tile->_binding.progressManager)
    tile->Setup(*this);
}

ComingSoonInfo LobbyItem::Shown() const {
  // Announced data goes before the slot's own. If neither is there, the icon's name is empty and
  // Setup shows the sign for coming soon instead.
  if (_binding.comingSoonInfo) return *_binding.comingSoonInfo;
  const app::SlotInfo* const slot = _binding.info.Info();
  return slot ? ComingSoonInfo{slot->slotId, slot->iconName, slot->aditionalIcons} : ComingSoonInfo();
}

void LobbyItem::SetUsable(bool usable) {
  _isUsable = usable;
  SetTouchable(!_controller || _controller->AreSlotsEnabled());
}

void LobbyItem::UpdateIcon(const std::string& name, const std::map<std::string, std::string>& aditional) {
  // The main icon is shown only with all its parts. If one of two places finds no sprite,
  // isComplete turns false and the icon is hidden, though its name is known.
  bool isComplete = !name.empty();
  for (const IconInfo& place : aditionalIcons) {
    const auto found = aditional.find(place.itemId);
    const bool isThere = found != aditional.end() && place.sprite->ShowNamed(found->second);
    place.sprite->Owner().SetActive(isThere);
    isComplete &= isThere;
  }
  icon->Owner().SetActive(isComplete);
  if (isComplete && !icon->ShowNamed(name)) framework::Log::Error("Sprite for slot icon not found: " + name);
  if (filledIcon) filledIcon->sprite = icon->sprite;
}

void LobbyItem::ToDisabledState() {
  SetUsable(false);
  buttons->ToClosedState();
}

// What has opened while the player was elsewhere stays closed until the lobby shows how it opens. A new
// profile or another slot's download may come amid that.
void LobbyItem::HandleItemLock() {
  if (_binding.info.isAvailable && buttons->IsUnlocking()) return;
  // A tile shown alone, or outside a lobby, doesn't wait for the animation and opens at once.
  const bool isToUnlock = !_ownProgress && app::GameConstants::IsLobby(Owner().Scene()->name) &&
                          PlayLockAnimationData::Contains(GetSlotName());
  if (_binding.info.isAvailable && !isToUnlock)
    OnUnlockAnimationFinish();
  else
    buttons->ToLockState([this] { OnUnlockAnimationFinish(); });
}

// It may have opened for another account on this device.
void LobbyItem::PlayUnlockAnimation() {
  if (_binding.info.isAvailable) buttons->ShowUnlockAnimation();
}

void LobbyItem::OnUnlockAnimationFinish() {
  // For a slot that is still closed the end of the animation changes nothing.
  if (_binding.info.isAvailable) UpdateDownloadButton();
}

void LobbyItem::UpdateDownloadButton() {
  const bool isLoaded = Loader().IsLoaded();
  if (isLoaded)
    buttons->ToIdleState();
  else
    buttons->ToDownloadState();
  GetWorld().Raise(OnDownloadBtnUpdate, isLoaded);
}

void LobbyItem::PressLockBtn(bool showHint) {
  Fire(_binding.hideHints);
  if (showHint) buttons->ShowHint();
}

void LobbyItem::PressDownloadBtn(bool showHint) {
  // The download may have ended since the button was drawn; then the tap only brings the button up
  // to date.
  if (Loader().IsLoaded()) return UpdateDownloadButton();
  app::SlotBundleLoader::ClearQueue();  // what is tapped waits for nothing that loads by itself
  if (!Loader().InProgress()) return DownloadSlotBundle();
  Fire(_binding.hideHints);
  if (showHint) buttons->ShowHint();
  // A download that already runs isn't started again. The tap makes this tile wait for it, in
  // place of an earlier wait, so that the slot opens afterwards.
  _download.Stop();
  _download = Run(EnterAfterDownload());
}

void LobbyItem::DownloadSlotBundle() {
  if (!_binding.progressManager)
    return framework::Log::ErrorWitoutStack("[LobbyItem] Download failed - not initialized.");
  // Has to come before EnterAfterDownload and UpdateProgressState: both ask whether the loader is
  // in progress, and would take a download that hasn't begun for one that is over.
  Loader().StartPreload();
  app::InitializationFunnel::PostBreadcrumb("slot.preload", sceneLoader->sceneName);
  _download.Stop();
  _download = Run(EnterAfterDownload());
  UpdateProgressState();
  GetWorld().Raise(OnStartSlotDownload);
}

// Unless the download fails, or the player is busy with a window by then.
bool LobbyItem::CanOpenByItself() const {
  // With opensOverWindows only the ResetGameWindow holds the slot back, otherwise any open window
  // does.
  const ui::WindowManager& windows = ui::WindowManager::Current();
  return Loader().IsLoaded() && (opensOverWindows ? !windows.IsWindowOpened(ui::WindowType::ResetGameWindow)
                                                  : !windows.IsAnyWindowOpened());
}

// Shared by all tiles of a world, so the last tap wins. If A is tapped and then B, A only redraws
// itself when its download ends, and B opens when it is there.
static const PerWorld<Ref<LobbyItem>> tappedLast;

// The player may be on the way elsewhere by then, and stays here if that can't be had.
Task<> LobbyItem::EnterAfterDownload() {
  *tappedLast = this;
  // This ends after a failure as well, which is why CanOpenByItself asks whether the bundle is
  // loaded. UpdateItem then shows the button that fits either outcome.
  co_await Until([this] { return !Loader().InProgress(); });
  UpdateItem();
  co_await Until([] { return !ui::ScreenLock::IsLocked(); });
  if (*tappedLast == this && CanOpenByItself()) LoadScene();
}

void LobbyItem::UpdateProgressState() {
  LobbyProgressManager& manager = *_binding.progressManager;
  app::ISlotBundleLoader& loader = Loader();
  // Progress is kept in the manager under the slot's name and not in the tile, so a tile that is
  // set up again amid a download finds the value reached so far.
  auto download = manager.GetProgress(GetSlotName());
  if (!loader.InProgress()) {
    // Removed only when the loader has stopped, because the loader is given a bare pointer to it
    // below.
    if (download) manager.RemoveProgress(GetSlotName());
    _progress.Drop();
    if (progress) progress->SetValue(0);
    return;
  }
  if (!download) manager.AddProgress(GetSlotName(), download = std::make_shared<LobbyProgress>());
  const auto show = [this](float part) {
    if (progress) progress->SetValue(part);
    buttons->UpdateDownloadProgress(part, true);
  };
  _progress = download->OnUpdate.Connect(show);
  // The connection brings later changes alone, so the present value is shown at once.
  show(download->currentProgress);
  loader.SetProgressBar(download.get());
}

void LobbyItem::LoadScene() {
  if (!_binding.progressManager)
    return framework::Log::ErrorWitoutStack("[LobbyItem] Load scene failed - not initialized.");
  // Enter may be called later, when the tile is already gone; IfAlive drops the call then.
  IDisplayFeatures::Leave(IfAlive(this, &LobbyItem::Enter));
}

void LobbyItem::Enter() {
  // Checked here and not at the tap, since a load may have begun or taps been switched off in
  // between.
  if (sceneLoader->IsLoading() || (_controller && !_controller->ItemsTapEnabled())) return;
  // A binding with its own way to open replaces the loading of the scene, and the other slots stay
  // usable.
  if (_binding.open) return Fire(_binding.open);
  app::InitializationFunnel::PostBreadcrumb("slot.load", sceneLoader->sceneName);
  app::Game::LoadSlotScene(*sceneLoader, nullptr);
  // No second slot can be opened while this one loads; the handler from OnCreate undoes it if the
  // loader gives up.
  if (_controller) _controller->EnableSlots(false);
}

}  // namespace lobby
