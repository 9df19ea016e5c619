/*
 * Makes a SpriteAnimator usable as an icon's animation, which lasts as long as the animator
 * reports that it plays.
 */
#pragma once

#include "SpriteAnimator.h"
#include "slot_machine/icons/SlotItemAbstractAnimation.h"

namespace slot_machine {

class SlotItemSpriteAnimation : public SlotItemAbstractAnimation {
 public:
  engine::Ref<SpriteAnimator> animation;
  DESCRIBE(SlotItemSpriteAnimation, (SlotItemAbstractAnimation), animation)

 protected:
  engine::Task<> Process() override;
  void SetToInitialState() override;
};

}  // namespace slot_machine
