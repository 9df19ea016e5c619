#pragma once

#include "DisposeItemsAndFillGapsAnimationBuilder.h"
#include "framework/scene/Pool.h"

namespace slot_machine {

// Icons of a cascade vanish in an effect, one after another, from the top left on.
class PiratesDisposeItemsAnimation : public DisposeItemsAnimationProvider {
 public:
  Action GetDisappearAnimation(IReelWindowVisual&, int, const Item&) override { return {}; }
  Action GetAnimationBeforeDispose(IReelWindowVisual&, int, const Item&) override { return {}; }
  Action GetDisposeAnimation(IReelWindowVisual& window, int windowPos, const Item& item) override;

  engine::Ref<engine::SceneObject> disposeItemInstance;  // the effect's model
  float waitBeforeDispose = 0.6f,
        waitAfterDispose = 0.6f;                           // seconds until the icon goes, and then the effect
  float disposeXTimeStep = 0.1f, disposeYTimeStep = 0.1f;  // that each reel and each row takes more
  DESCRIBE(PiratesDisposeItemsAnimation, (DisposeItemsAnimationProvider), disposeItemInstance,
           waitBeforeDispose, waitAfterDispose, disposeXTimeStep, disposeYTimeStep)

 private:
  engine::Task<> Dispose(Item item, double delay);
  engine::Task<> ShowEffect(engine::Vector3 place);

  std::shared_ptr<framework::Pool> _pool;
};

}  // namespace slot_machine
