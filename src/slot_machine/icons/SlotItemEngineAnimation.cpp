/*
 * Plays a clip as an icon's animation and ends when the clip does, or at once when none is set.
 */
#include "SlotItemEngineAnimation.h"

#include "engine/TypeInfo.h"

namespace slot_machine {

REGISTER(SlotItemEngineAnimation)

void SlotItemEngineAnimation::SetToInitialState() {
  if (!animation) return;
  animation->Stop();
  animation->ShowStart();
}

engine::Task<> SlotItemEngineAnimation::Process() {
  if (animation) {
    animation->Play();
    // The clip player is checked again each time, as it may go away during the wait.
    co_await engine::Until([this] { return !animation || !animation->IsPlaying(); });
  }
  StopCoroutine();
}

}  // namespace slot_machine
