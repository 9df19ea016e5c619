#pragma once

#include "FireAndIceSlotConfig.h"
#include "engine/motion/Animator.h"
#include "slot_machine/actions/AbstractMakeSpinExtraProvider.h"
#include "slot_machine/machine/SlotMachineDriver.h"

namespace themes::fireandice {

// Knows which halves play, tells the server with each spin, and lets the player see how one half drives out
// the other. The machine stands still until that animation calls UnlockMachine.
class FireAndIceSlotStateController : public slot_machine::AbstractMakeSpinExtraProvider {
 public:
  void SetState(FireAndIceSlotState state);
  FireAndIceSlotState GetState() const { return _state; }
  bool IsPlaying() const { return _machineLocked; }
  void UnlockMachine();
  framework::JsonObject GetExtra() override { return {{"direct", ToServerSlotState(_state)}}; }

  engine::Ref<engine::Animator> animator;  // "Middle", "Fire" and "Ice"; begins with "Start"
  engine::Ref<slot_machine::SlotMachineDriver> slotMachine;

  void OnEnable() override { PlayTransiteAnimation(); }
  void OnDisable() override { UnlockMachine(); }
  DESCRIBE(FireAndIceSlotStateController, (AbstractMakeSpinExtraProvider), animator, slotMachine,
           UnlockMachine)

 private:
  void PlayTransiteAnimation();
  void PlayDisapearIconsAnimation() const;

  FireAndIceSlotState _state = FireAndIceSlotState::Undefined;  // until the slot's own is known
  bool _machineLocked = false;
};

}  // namespace themes::fireandice
