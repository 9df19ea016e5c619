#pragma once

#include "engine/motion/Animator.h"
#include "engine/touch/TouchItem.h"
#include "slot_machine/display/ISpinButton.h"
#include "slot_machine/machine/SlotMachineDriver.h"

namespace lobby {

// Where every spin of the player begins: a touch spins, the next one stops the reels, and a long one lets
// them spin by themselves until they are stopped. Its animator shows which of these a touch does now.
class SpinButton : public engine::Component, public slot_machine::ISpinButton {
 public:
  void CallStop() override;
  void StartAutoSpin();
  // What the machine gives for free has a look of its own.
  void ToFreeSpinsState(bool activate) { _hasFreeSpins = activate; }
  void ToReSpinsState(bool activate) { _hasReSpins = activate; }

  float holdForAutoSpin = 1;                                 // seconds
  engine::Ref<slot_machine::SlotMachineDriver> slotMachine;  // the scene's own unless set

  void OnStart() override;
  void OnLateUpdate() override;
  void OnDisable() override;
  DESCRIBE(SpinButton, (Component), holdForAutoSpin, slotMachine, StartAutoSpin)

 protected:
  virtual void OnSpin(bool autoSpin) { slotMachine->GetUI().TryStartSpin(autoSpin); }

 private:
  void OnPress();
  void OnClick();
  void ShowState();
  void KeepAwake(bool awake);

  engine::Ref<engine::TouchItem> _touch;
  engine::Ref<engine::Animator> _animator;
  bool _hasFreeSpins = false, _hasReSpins = false;
  bool _isAwake = false;  // the screen is kept from going dark
  // Of the present press.
  bool _beganInAutoSpin = false;
  bool _hasStartedAutoSpin = false;
  engine::Connections _connections;
};

}  // namespace lobby
