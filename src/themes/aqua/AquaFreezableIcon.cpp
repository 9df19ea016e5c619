/*
 * Drives the bubble of one icon through animator triggers, one to close it and one to burst it.
 */
#include "AquaFreezableIcon.h"

#include "app/slot/Actions.h"
#include "ui/sound/AudioPlayer.h"

namespace themes::aqua {

REGISTER(AquaFreezableIcon)

void AquaFreezableIcon::ShowBackground() {
  // Further calls do nothing until OnDisable clears the flag, so sound and trigger don't repeat.
  if (std::exchange(_hasBackground, true)) return;
  ui::AudioPlayer::PlayOneShot(backgroundSound);
  animator->SetTrigger("wild_back_inner");
}

void AquaFreezableIcon::PlayStopAnimation() {
  if (stopAnimation) stopAnimation->Play();
}

std::shared_ptr<app::IAction> AquaFreezableIcon::CreateHideAction(float duration) {
  return std::make_shared<app::CoroutineAction>([this, duration] { return Hide(duration); }, this);
}

engine::Task<> AquaFreezableIcon::Hide(float duration) {
  animator->SetTrigger("wild_back_outer");
  // The action lasts this fixed time, whatever the animator does.
  co_await engine::Seconds(duration);
}

}  // namespace themes::aqua
