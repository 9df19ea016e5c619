#pragma once

#include "ReSpinAction.h"
#include "engine/motion/Ease.h"

namespace slot_machine {

// Slides the icons of all reels sideways. What leaves at one end comes in again at the other.
class ReSpinActionShiftReels : public ReSpinAction {
 public:
  std::shared_ptr<app::IAction> Create(engine::Ref<app::ISlotMachine> machine, Respin respin) override;

  int shiftToRight = 1;  // reels; below 0 to the left
  float duration = 1;
  engine::Ease ease = engine::Ease::InOutExpo;
  DESCRIBE(ReSpinActionShiftReels, (ReSpinAction), shiftToRight, duration, ease)

 private:
  engine::Task<> Shift(engine::Ref<app::ISlotMachine> machine);
};

}  // namespace slot_machine
