/*
 * Starts all its animations together, then waits for the set duration or, if that is 0, until none
 * is in progress.
 */
#include "SlotItemCompositeAnimation.h"

#include <algorithm>

#include "engine/TypeInfo.h"

namespace slot_machine {

REGISTER(SlotItemCompositeAnimation)

void SlotItemCompositeAnimation::SetToInitialState() {
  for (const auto& animation : animations) animation->Initialize();
}

engine::Task<> SlotItemCompositeAnimation::Process() {
  for (const auto& animation : animations) animation->Play();
  if (duration != 0)
    co_await engine::Seconds(duration);
  else
    co_await engine::Until([this] {
      return std::ranges::none_of(animations, [](const auto& animation) { return animation->InProgress(); });
    });
  // Stop would return the parts to their initial state, cutting short those that outlast the
  // duration.
  StopCoroutine();
}

}  // namespace slot_machine
