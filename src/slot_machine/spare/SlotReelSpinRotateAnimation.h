#pragma once

#include "slot_machine/spinning/SlotReelRollAnimation.h"
#include "slot_machine/spinning/SpinRotateAnimation.h"

namespace slot_machine {

// Rolls a reel of the machine by the rotating animation.
class SlotReelSpinRotateAnimation : public SlotReelRollAnimation {
 public:
  std::shared_ptr<app::IStoppableAction> Create(IReelWindowVisual& window, int reelIndex,
                                                IReelSpinAnimationState& state) override;

  SpinAnimationParams animationParameters;
  DESCRIBE(SlotReelSpinRotateAnimation, (SlotReelRollAnimation), animationParameters)

 private:
  class Driver;
};

}  // namespace slot_machine
