#pragma once

#include "slot_machine/spinning/SlotReelSpinAnimationClassic.h"

namespace slot_machine {

// Lands on a way that is fixed from the beginning, so that it is the same at any frame rate.
class SlotReelSpinAnimationClassicGoodInterpolate : public SlotReelSpinAnimationClassic {
 public:
  std::shared_ptr<app::IStoppableAction> Create(IReelWindowVisual& window, int reelIndex,
                                                IReelSpinAnimationState& state) override;
  float GetStopAnimationDuration() const override { return 0; }

  float startInterpolationDurationOverride = -1;  // gathers speed in this time, if above 0
  DESCRIBE(SlotReelSpinAnimationClassicGoodInterpolate, (SlotReelSpinAnimationClassic),
           startInterpolationDurationOverride)

 private:
  class Animation;
};

}  // namespace slot_machine
