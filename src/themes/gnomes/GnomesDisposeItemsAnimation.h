#pragma once

#include "slot_machine/spinning/DisposeItemsAndFillGapsAnimationBuilder.h"

namespace themes::gnomes {

// Crystals of a cascade burst one after another, from the top left on.
class GnomesDisposeItemsAnimation : public slot_machine::DisposeItemsAnimationProvider {
 public:
  Action GetDisappearAnimation(slot_machine::IReelWindowVisual&, int, const Item&) override { return {}; }
  Action GetAnimationBeforeDispose(slot_machine::IReelWindowVisual&, int, const Item&) override { return {}; }
  Action GetDisposeAnimation(slot_machine::IReelWindowVisual& window, int windowPos,
                             const Item& item) override;

  float disposeStep = 0.1f;        // that each reel and each row takes more; all in seconds
  float waitBeforeDispose = 0.3f;  // in which a crystal shrinks
  float waitAfterDispose = 0.2f;
  DESCRIBE(GnomesDisposeItemsAnimation, (DisposeItemsAnimationProvider), disposeStep, waitBeforeDispose,
           waitAfterDispose)

 private:
  engine::Task<> Dispose(Item item, double delay);
};

}  // namespace themes::gnomes
