/*
 * Fills a tile's name labels and runs the lock over a slot. SetData has to come before
 * PlayUnlockAnimation; both ask PlayLockAnimationData whether the slot still has an opening to
 * show.
 */
#include "LobbyItemLock.h"

#include "lobby/tiles/PlayLockAnimationData.h"

namespace lobby {

using app::SlotAvailabilityInfo;

REGISTER(LobbyItemSlotName)
REGISTER(LobbyItemLock)

void LobbyItemSlotName::Setup(const SlotAvailabilityInfo& info, bool, bool) {
  const app::SlotInfo* const slot = info.Info();
  for (const auto& label : labels) label->SetText(slot ? slot->SlotName() : "");
}

void LobbyItemLock::SetData(const SlotAvailabilityInfo& info, std::function<void()> onAnimationComplete) {
  // An opening that still runs belongs to the earlier data and would hide the new lock.
  _opening.Stop();
  level->SetText(std::to_string(info.level));
  _slotId = info.name;
  _onAnimationComplete = std::move(onAnimationComplete);
  const bool isToOpen = PlayLockAnimationData::Contains(_slotId);
  Owner().SetActive(isToOpen || !info.isAvailable);
  if (!isToOpen) engine::Fire(_onAnimationComplete);
}

void LobbyItemLock::PlayUnlockAnimation() {
  if (!PlayLockAnimationData::Contains(_slotId)) return;
  // Removed before it plays, so a second call finds nothing and returns.
  PlayLockAnimationData::Remove(_slotId);
  lockAnimator->SetTrigger("PlayUnlock");
  _opening = Run(Open());
}

engine::Task<> LobbyItemLock::Open() {
  co_await engine::Seconds(animationLength);
  // Copied, since the callback may call SetData, which replaces the member while it runs.
  const auto onComplete = _onAnimationComplete;
  Owner().SetActive(false);
  engine::Fire(onComplete);
}

}  // namespace lobby
