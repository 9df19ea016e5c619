/*
 * Plays an animation by firing a trigger on the animator and calling Stop after a set time.
 */
#include "SlotItemEngineAnimatorAnimation.h"

#include "engine/TypeInfo.h"

namespace slot_machine {

REGISTER(SlotItemEngineAnimatorAnimation)

void SlotItemEngineAnimatorAnimation::SetToInitialState() {
  if (animator) animator->Rebind();
}

engine::Task<> SlotItemEngineAnimatorAnimation::Process() {
  if (animator) {
    animator->SetTrigger(triggerName);
    // The length is not read from the animator, so Stop comes after animationLength even if the
    // animation is longer.
    co_await engine::Seconds(animationLength);
  }
  Stop();
}

}  // namespace slot_machine
