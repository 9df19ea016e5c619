/*
 * Starts the sprite animator and stops once its state is no longer Played, or at once if there is
 * none.
 */
#include "SlotItemSpriteAnimation.h"

#include "engine/TypeInfo.h"

namespace slot_machine {

REGISTER(SlotItemSpriteAnimation)

void SlotItemSpriteAnimation::SetToInitialState() {
  if (animation) animation->StopAnimation();
}

engine::Task<> SlotItemSpriteAnimation::Process() {
  if (animation) {
    animation->PlayAnimation();
    // The reference is tested again because the animator may vanish during the wait.
    co_await engine::Until(
        [this] { return !animation || animation->state != SpriteAnimator::State::Played; });
  }
  Stop();
}

}  // namespace slot_machine
