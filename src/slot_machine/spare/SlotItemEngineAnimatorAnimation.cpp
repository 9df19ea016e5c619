/*
 * Fires a trigger on the animator and counts as playing for animationLength seconds. Rebinding the
 * animator restores the initial state.
 */
#include "SlotItemEngineAnimatorAnimation.h"

#include "engine/TypeInfo.h"
#include "framework/log/Log.h"

namespace slot_machine {

REGISTER(SlotItemEngineAnimatorAnimation)

void SlotItemEngineAnimatorAnimation::SetToInitialState() {
  if (animator) animator->Rebind();
}

engine::Task<> SlotItemEngineAnimatorAnimation::Process() {
  if (animator) {
    animator->SetTrigger(triggerName);
    co_await engine::Seconds(animationLength);
    framework::Log::Trace("stop");
  }
  // Without an animator this is reached at once.
  Stop();
}

}  // namespace slot_machine
