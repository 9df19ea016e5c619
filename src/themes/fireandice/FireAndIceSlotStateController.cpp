/*
 * Switches the slot between halves: the rules change first, then an animation plays while the
 * machine is locked. _machineLocked records whether this controller holds the lock, so that
 * UnlockMachine, called by the animation or by OnDisable, gives it back just once.
 */
#include "FireAndIceSlotStateController.h"

#include "FireAndIceSlotIcon.h"

namespace themes::fireandice {

REGISTER(FireAndIceSlotStateController)

void FireAndIceSlotStateController::SetState(FireAndIceSlotState state) {
  if (state == _state) return;
  const auto old = std::exchange(_state, state);
  dynamic_cast<FireAndIceSlotConfigWrapper&>(*slotMachine->Configuration()).PlayIn(state);
  PlayTransiteAnimation();
  // PlayIn may have changed the number of lines, so the bet is set anew, except for the first
  // state.
  if (old != FireAndIceSlotState::Undefined) slotMachine->SetBet(slotMachine->CurrentBetForLine());
}

void FireAndIceSlotStateController::PlayTransiteAnimation() {
  if (!Owner().IsActiveInHierarchy() || _state == FireAndIceSlotState::Undefined) return;
  PlayDisapearIconsAnimation();
  animator->SetTrigger(std::string(engine::NameOf(_state)));
  slotMachine->StopLinesAnimation(nullptr);
  slotMachine->StopAnimationOneByOneLine();
  // A second change during the animation must not lock again, as one unlock follows.
  if (!std::exchange(_machineLocked, true)) slotMachine->MachineLock().Lock();
}

void FireAndIceSlotStateController::PlayDisapearIconsAnimation() const {
  if (animator->CurrentState() == "Start") return;
  slotMachine->GetItems([](const app::IReelItem& item) {
    if (const auto icon = item.GameObject().Get<FireAndIceSlotIcon>()) icon->PlayChangeSlotStateAnim();
    return false;
  });
}

void FireAndIceSlotStateController::UnlockMachine() {
  if (std::exchange(_machineLocked, false) && slotMachine) slotMachine->MachineLock().Unlock();
}

}  // namespace themes::fireandice
