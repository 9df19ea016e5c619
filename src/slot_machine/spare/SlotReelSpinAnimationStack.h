#pragma once

#include "engine/motion/Curve.h"
#include "slot_machine/spinning/SlotReelSpinAnimation.h"

namespace slot_machine {

// The old icons fall out of the window, and the new ones into it.
class SlotReelSpinAnimationStack : public SlotReelSpinAnimation {
 public:
  std::shared_ptr<app::IStoppableAction> Create(IReelWindowVisual& window, int reelIndex,
                                                IReelSpinAnimationState& state) override;
  engine::Ref<IReelThinner> GetThinner() const override { return reelThinner; }

  engine::Curve begin = engine::Curve::Linear(), end = engine::Curve::Linear();  // of each fall
  engine::Ref<ReelThinner> reelThinner;
  DESCRIBE(SlotReelSpinAnimationStack, (SlotReelSpinAnimation), begin, end, reelThinner)

 private:
  class Animation;
};

}  // namespace slot_machine
