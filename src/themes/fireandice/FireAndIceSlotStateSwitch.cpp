/*
 * Moves the controller between its three states on the player's taps, and keeps the animator told
 * whether a change is allowed at the moment. The taps end in To, which asks the same
 * CanChangeState that OnUpdate shows.
 */
#include "FireAndIceSlotStateSwitch.h"

#include "ui/sound/AudioPlayer.h"

namespace themes::fireandice {

REGISTER(FireAndIceSlotStateSwitch)

using enum FireAndIceSlotState;

bool FireAndIceSlotStateSwitch::CanChangeState() const {
  const auto& machine = *slotStateController->slotMachine;
  return machine.IsReady() && machine.FreeSpinsLeft() < 1;
}

void FireAndIceSlotStateSwitch::OnUpdate() {
  const bool isOn = CanChangeState();
  animator->SetBool("IsSwitcherOn", isOn);
  animator->SetInteger("State", int(slotStateController->GetState()));
  if (isOn && !std::exchange(_hintWasShown, true)) Run(ShowHint());
}

engine::Task<> FireAndIceSlotStateSwitch::ShowHint() {
  hint->SetActive(true);
  co_await engine::Seconds(hintLength);
  hint->SetActive(false);
}

void FireAndIceSlotStateSwitch::To(FireAndIceSlotState state) {
  if (slotStateController->GetState() == state || !CanChangeState()) return;
  hint->SetActive(false);
  ui::AudioPlayer::PlayOneShot(switchSound);
  slotStateController->SetState(state);
}

// One step to the left: Ice goes to Middle, Middle to Fire, and at Fire To finds nothing to
// change.
void FireAndIceSlotStateSwitch::MoveLeft() { To(slotStateController->GetState() == Ice ? Middle : Fire); }

void FireAndIceSlotStateSwitch::MoveRight() { To(slotStateController->GetState() == Fire ? Middle : Ice); }

}  // namespace themes::fireandice
