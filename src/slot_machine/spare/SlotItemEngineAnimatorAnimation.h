/*
 * Lets an Animator move an icon: a trigger starts it, and a fixed length decides when it is over.
 */
#pragma once

#include <string>

#include "engine/motion/Animator.h"
#include "slot_machine/icons/SlotItemAbstractAnimation.h"

namespace slot_machine {

class SlotItemEngineAnimatorAnimation : public SlotItemAbstractAnimation {
 public:
  engine::Ref<engine::Animator> animator;
  std::string triggerName;
  // In seconds. The animator is not asked whether it has finished, so this has to suit the
  // triggered animation.
  float animationLength = 1;
  DESCRIBE(SlotItemEngineAnimatorAnimation, (SlotItemAbstractAnimation), animator, triggerName,
           animationLength)

 protected:
  engine::Task<> Process() override;
  void SetToInitialState() override;
};

}  // namespace slot_machine
