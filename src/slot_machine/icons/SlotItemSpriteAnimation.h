/*
 * Fits a SpriteAnimator into the play and stop cycle of SlotItemAbstractAnimation by overriding
 * Process and SetToInitialState.
 */
#pragma once

#include "SlotItemAbstractAnimation.h"
#include "SpriteAnimator.h"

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
