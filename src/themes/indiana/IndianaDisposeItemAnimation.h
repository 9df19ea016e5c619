#pragma once

#include "IndianaMultiplierCounter.h"
#include "slot_machine/bonus_room/FlyingFXController.h"
#include "slot_machine/spinning/DisposeItemsAndFillGapsAnimationBuilder.h"

namespace themes::indiana {

// Stones that have won crumble. In free spins a mask sends its multiplier to the ladder before.
class IndianaDisposeItemAnimation : public slot_machine::DisposeItemsAnimationProvider {
 public:
  Action GetDisappearAnimation(slot_machine::IReelWindowVisual&, int, const Item&) override { return {}; }
  Action GetAnimationBeforeDispose(slot_machine::IReelWindowVisual&, int, const Item& item) override;
  Action GetDisposeAnimation(slot_machine::IReelWindowVisual&, int, const Item& item) override;

  int freeWildItemId = 10;
  engine::Ref<IndianaMultiplierCounter> multiplierCounter;
  engine::Ref<slot_machine::FlyingFXController> flyingFX;
  engine::Ref<engine::SceneObject> rubble;  // a model of what is seen in place of an icon
  float crumbleTime = 0.25f;                // seconds until the icon is gone...
  float delayNextSpin = 0.45f;              // ...and until the others may fall
  DESCRIBE(IndianaDisposeItemAnimation, (DisposeItemsAnimationProvider), freeWildItemId, multiplierCounter,
           flyingFX, rubble, crumbleTime, delayNextSpin)

 private:
  engine::Task<> SendMultiplier(Item item);
  engine::Task<> Crumble(Item item);
};

}  // namespace themes::indiana
