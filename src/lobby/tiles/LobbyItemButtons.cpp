/*
 * Turns a tile's state into animator triggers, labels and a download bar, and a tap into the
 * callback that fits the state. Reset has to come first, since the level and the callbacks that
 * the other methods use lie in the slot it stores. The To... methods then set the state, and
 * ShowState passes it to the animator. Three tasks run beside this: one hides a hint after a
 * while, one speaks up when a download stands still, and one waits for the unlock animation to
 * end.
 */
#include "LobbyItemButtons.h"

#include "PlayLockAnimationData.h"
#include "engine/SceneObject.h"
#include "engine/UntilOrAfter.h"
#include "engine/platform/BundleCache.h"
#include "framework/log/Log.h"
#include "framework/texts/Locale.h"
#include "framework/texts/LocaleExtension.h"

namespace lobby {

REGISTER(LobbyItemButtons)

using framework::Locale;
using framework::LocaleExtension::GetText;

// What is said of a closed slot stays, whatever else is downloaded meanwhile.
void LobbyItemButtons::Reset(Slot slot, bool downloadInProgress) {
  const bool isOther = _slot.name != slot.name;
  // The wait would otherwise end in the callback of the slot shown before.
  if (isOther) _unlocking.Stop();
  _slot = std::move(slot);
  // A running download keeps its bar and its hint; otherwise the button comes back and the count
  // begins at 0.
  if (downloadInProgress) return;
  if (isOther || _state != States::Lock) HideHint();
  UpdateDownloadProgress(0, false);
}

// What was hidden begins anew, as if the slot were closed.
void LobbyItemButtons::OnEnable() {
  if (_state != States::Closed) ShowState();
}

// Only the last state counts: a download may end in the frame in which its tile appears.
void LobbyItemButtons::ShowState() {
  for (const char* const trigger : {"Closed", "Idle", "IconPictRun", "Offered"})
    animator->ResetTrigger(trigger);
  if (_state != States::Lock && animator->CurrentState() == "LockHint") HideHint();
  // A closed slot looks the same in a window that offers it; only a slot yet to be downloaded
  // looks different there. Without an offer the two share a trigger, and IsLock tells them apart.
  const bool isPlain = _state == States::Lock || !isOffered;
  animator->SetBool("IsLock", _state == States::Lock);
  animator->SetTrigger(_state == States::Closed ? "Closed"
                       : _state == States::Idle ? "Idle"
                       : isPlain                ? "IconPictRun"
                                                : "Offered");
}

void LobbyItemButtons::ToIdleState() {
  // Asking for the same state again must not start its animation anew.
  if (std::exchange(_state, States::Idle) != States::Idle) ShowState();
}

void LobbyItemButtons::ToClosedState() {
  if (std::exchange(_state, States::Closed) != States::Closed) ShowState();
}

void LobbyItemButtons::ToLockState(std::function<void()> onUnlockAnimationFinish) {
  _state = States::Lock;
  _onUnlockAnimationFinish = std::move(onUnlockAnimationFinish);
  lockLevelLabel->SetText(GetText(Locale::CurrentLocale(), "from_level", _slot.level, "level"));
  hint->SetText(GetText(Locale::CurrentLocale(), "lobby_opens_at", _slot.level, "level"));
  // An unlock trigger that is still waiting would open the lock that is shown next.
  animator->ResetTrigger("Unlock");
  ShowState();
  if (keepsHints && !ShowingHint()) ShowHint();
}

void LobbyItemButtons::ToDownloadState() {
  _state = States::Download;
  hint->SetText(Locale::GetText("lobby_opens_soon"));
  ShowState();
}

void LobbyItemButtons::ShowDownloadBar(bool show) {
  downloadButton->SetActive(!show);
  downloadBar->SetActive(show);
}

void LobbyItemButtons::UpdateDownloadProgress(float progress, bool active) {
  ShowDownloadBar(active);
  // The part is cut, not rounded: 0.999 shows 99.
  downloadProgressLabel->SetText(
      GetText(Locale::CurrentLocale(), "downloading", int64_t(progress * 100), "progress"));
  // Each report starts the wait afresh, so the message comes only after five seconds without one.
  _standstill.Stop();
  const bool isSeen = IsActiveAndEnabled();  // a window may have closed over the download
  if (active && progress < 1 && isSeen) _standstill = Run(TellOfStandstill());
}

engine::Task<> LobbyItemButtons::TellOfStandstill() {
  constexpr double patience = 5;
  co_await engine::Seconds(patience);
  ShowDownloadBar(_slot.isAwaited());  // one that began by itself is offered as if it hadn't
  // A download that nobody has asked for stays behind its button until a player taps; only then
  // does the bar return and give the reason.
  co_await engine::Until(_slot.isAwaited);
  ShowDownloadBar(true);
  while (true) {
    const bool isDiskFull = engine::BundleCache::IsDiskFull();
    downloadProgressLabel->SetText(Locale::GetText(isDiskFull ? "lobby_disk_full" : "lobby_no_answer"));
    // The next try may find room, and get no answer.
    co_await engine::Until([isDiskFull] { return engine::BundleCache::IsDiskFull() != isDiskFull; });
    // If the disk has just become full, this ends at once and the text changes. If it has room
    // again, the old text stays up to five seconds, in case it fills up once more.
    co_await engine::UntilOrAfter(patience, &engine::BundleCache::IsDiskFull);
  }
}

bool LobbyItemButtons::ShowingHint() const {
  const std::string& state = animator->CurrentState();
  return state == "LockHint" || state == "DownloadHint";
}

void LobbyItemButtons::ShowHint() {
  if (_state != States::Lock && _state != States::Download)
    framework::Log::Error("Wrong state. Trying to show hint in {0} state", engine::NameOf(_state));
  // A second call works as a switch and takes the hint away, unless hints are kept.
  if (ShowingHint()) {
    if (!keepsHints) HideHint();
    return;
  }
  animator->ResetTrigger("HintOuter");
  animator->SetTrigger("HintInner");
  _waitHint.Stop();
  if (!keepsHints) _waitHint = Run(HideHintLater());
}

engine::Task<> LobbyItemButtons::HideHintLater() {
  co_await engine::Seconds(showHintTime);
  HideHint();
}

void LobbyItemButtons::HideHint() {
  if (ShowingHint()) animator->SetTrigger("HintOuter");
  _waitHint.Stop();
}

void LobbyItemButtons::Press() {
  if (_state == States::Idle) engine::Fire(_slot.pressPlayButton);
  if (_state == States::Lock) engine::Fire(_slot.clickOnLock, !ShowingHint());
  if (_state == States::Download) engine::Fire(_slot.downloadSlotBundle, !ShowingHint());
  // The state and the hint are asked for again, because the callback may have changed either.
  if (keepsHints && _state == States::Download && !ShowingHint()) ShowHint();
}

// A lobby that ends closes its windows, too: what has opened below them waits for the next one.
void LobbyItemButtons::ShowUnlockAnimation() {
  if (!IsActiveAndEnabled() || !PlayLockAnimationData::Contains(_slot.name)) return;
  // Struck off before the animation starts, so that it plays once even if it is stopped halfway. A
  // tile that is hidden has returned above and leaves the slot on the list.
  PlayLockAnimationData::Remove(_slot.name);
  _unlocking = Run(Unlock());
}

engine::Task<> LobbyItemButtons::Unlock() {
  animator->SetTrigger("Unlock");
  co_await engine::Seconds(unlockAnimationLength);
  engine::Fire(_onUnlockAnimationFinish);
}

}  // namespace lobby
