/*
 * Starts the state called stateName on the animator of its own object, and does nothing without an
 * animator.
 */
#include "BonusGameFoundAnimation.h"

#include "engine/SceneObject.h"
#include "engine/motion/Animator.h"

namespace slot_machine {

REGISTER(BonusGameFoundAnimationWithAnimator)

void BonusGameFoundAnimationWithAnimator::Play() {
  if (const auto animator = Owner().Get<engine::Animator>()) animator->Play(stateName);
}

}  // namespace slot_machine
