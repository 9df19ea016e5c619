/*
 * Supplies the actions by which a cascade's icons leave. The slide of GetDisappearAnimation does
 * all the visible work, and the public fields shape it.
 */
#pragma once

#include "engine/motion/Ease.h"
#include "slot_machine/spinning/DisposeItemsAndFillGapsAnimationBuilder.h"

namespace slot_machine {

// Icons of a cascade that slide down out of their window.
class CollapseItemsAnimation : public DisposeItemsAnimationProvider {
 public:
  Action GetDisappearAnimation(IReelWindowVisual& window, int windowPos, const Item& item) override;
  // No step of its own comes between the slide and the disposal.
  Action GetAnimationBeforeDispose(IReelWindowVisual&, int, const Item&) override { return nullptr; }
  Action GetDisposeAnimation(IReelWindowVisual& window, int windowPos, const Item& item) override;

  // In seconds.
  float duration = 1;
  engine::Ease easing = engine::Ease::Unset;
  // If false, the icon stays active where the slide left it.
  bool deactivateAtEnd = true;
  DESCRIBE(CollapseItemsAnimation, (DisposeItemsAnimationProvider), duration, easing, deactivateAtEnd)

 private:
  engine::Task<> Collapse(Item item, engine::Vector3 way);
};

}  // namespace slot_machine
