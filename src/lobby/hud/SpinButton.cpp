#include "SpinButton.h"

#include "engine/World.h"
#include "engine/platform/Device.h"
#include "ui/windows/WindowManager.h"

namespace lobby {

REGISTER(SpinButton)

void SpinButton::OnStart() {
  if (!slotMachine) slotMachine = slot_machine::SlotMachineDriver::FindSlotMachineInScene(*Owner().Scene());
  _touch = Owner().Get<engine::TouchItem>();
  _animator = Owner().Get<engine::Animator>();
  _connections += _touch->Pressed.Connect([this] { OnPress(); });
  _connections += _touch->Clicked.Connect([this] { OnClick(); });
}

void SpinButton::OnPress() {
  _beganInAutoSpin = slotMachine && slotMachine->IsAutoSpin();
  _hasStartedAutoSpin = false;
}

// Whoever is told that a touch stops something isn't refused: each further spin costs coins.
void SpinButton::OnClick() {
  if (!slotMachine || _hasStartedAutoSpin) return;
  if (slotMachine->IsReady() && !_beganInAutoSpin)
    OnSpin(false);
  else
    CallStop();
}

void SpinButton::StartAutoSpin() { OnSpin(true); }

void SpinButton::CallStop() {
  if (slotMachine) slotMachine->Stop();
}

// Whatever follows a spin, as the end of a quest does, has taken the machine by then. A finger that stays where
// it is starts one series only: the coins may have run out, or a window has opened.
void SpinButton::OnLateUpdate() {
  ShowState();
  if (!slotMachine) return;
  const bool isReady = slotMachine->IsReady();
  KeepAwake(!isReady);
  const bool isHeld = !_beganInAutoSpin && _touch->IsPressed() &&
                      GetWorld().Now().real - _touch->PressTime() >= holdForAutoSpin;
  if (isHeld && isReady && !std::exchange(_hasStartedAutoSpin, true)) StartAutoSpin();
}

// Behind the cover that is about to lift, the button looks as it will. A lock while a window is open isn't a
// spin.
void SpinButton::ShowState() {
  const bool isLocked = slotMachine && slotMachine->MachineLock().IsLocked() &&
                        !ui::WindowManager::Current().IsAnyWindowOpened();
  const bool isBusy = !slotMachine || slotMachine->IsBusy() || isLocked;
  const bool isCovered = slotMachine && slotMachine->GameState() == app::StateSwitcherState::Loading;
  _animator->SetBool("Busy", isBusy && !isCovered);
  _animator->SetBool("Stopabble", true);
  _animator->SetBool("AutoSpin", slotMachine && slotMachine->IsAutoSpin());
  _animator->SetBool("Freespins", _hasFreeSpins);
  _animator->SetBool("Respins", _hasReSpins);
}

void SpinButton::KeepAwake(bool awake) {
  if (std::exchange(_isAwake, awake) != awake) engine::Device::KeepAwake(awake);
}

void SpinButton::OnDisable() { KeepAwake(false); }

}  // namespace lobby
