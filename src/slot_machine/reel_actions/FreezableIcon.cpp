/*
 * Plays an icon's closing and opening through animator triggers, with a sound for the closing. A
 * flag lets the closing play once until the component is disabled, which arms it again.
 */
#include "FreezableIcon.h"

#include "app/slot/Actions.h"
#include "engine/TypeInfo.h"
#include "ui/sound/AudioPlayer.h"

namespace slot_machine {

REGISTER(FreezableIcon)

void FreezableIcon::ShowBackground() {
  if (!std::exchange(_wantsBackground, false)) return;
  ui::AudioPlayer::PlayOneShot(backgroundSound);
  animator->SetTrigger("wild_back_inner");
}

void FreezableIcon::PlayStopAnimation() {
  if (stopAnimation) stopAnimation->Play();
}

std::shared_ptr<app::IAction> FreezableIcon::CreateHideAction(float duration) {
  return std::make_shared<app::CoroutineAction>([this, duration] { return Hide(duration); }, this);
}

// The wait is a fixed time, not the end of the animation: a duration that is too short ends the
// step early.
engine::Task<> FreezableIcon::Hide(float duration) {
  animator->SetTrigger("wild_back_outer");
  co_await engine::Seconds(duration);
}

}  // namespace slot_machine
