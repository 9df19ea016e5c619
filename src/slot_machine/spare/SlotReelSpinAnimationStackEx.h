/*
 * Holds the settings of a spin that empties the window and fills it again.
 */
#pragma once

#include "slot_machine/spinning/DisposeItemsAndFillGapsAnimationBuilder.h"
#include "slot_machine/spinning/SlotReelSpinAnimation.h"

namespace slot_machine {

// All icons leave the window, and new ones fall into it one by one.
class SlotReelSpinAnimationStackEx : public SlotReelSpinAnimation {
 public:
  std::shared_ptr<app::IStoppableAction> Create(IReelWindowVisual& window, int reelIndex,
                                                IReelSpinAnimationState& state) override;
  // The thinner is handed to the builder instead, which sets it only while the visual is reset.
  engine::Ref<IReelThinner> GetThinner() const override { return nullptr; }

  float duration = 0.3f;
  engine::Curve curve;
  engine::Ref<DisposeItemsAnimationProvider> animationProvider;
  // With 0.3 and 0.1 the third icon to fall takes 0.5 s.
  float delayBetweenItems = 0.1f;
  engine::Ref<ReelThinner> reelThinner;
  DESCRIBE(SlotReelSpinAnimationStackEx, (SlotReelSpinAnimation), duration, curve, animationProvider,
           delayBetweenItems, reelThinner)
};

}  // namespace slot_machine
