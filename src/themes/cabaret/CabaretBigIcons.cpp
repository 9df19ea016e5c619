/*
 * Starts the animator triggers and sounds of the cabaret's special icons; the kiss sound runs as
 * its own task, so its delay holds up no caller.
 */
#include "CabaretBigIcons.h"

#include "ui/sound/AudioPlayer.h"

namespace themes::cabaret {

REGISTER(CabaretBigIcon2)
REGISTER(CabaretBigIcon3)
REGISTER(CabaretWildIcon)

void CabaretBigIcon2::PlayMechanicAnimation() {
  animator->SetTrigger("kiss");
  Run(SoundKiss());
}

engine::Task<> CabaretBigIcon2::SoundKiss() {
  co_await engine::Seconds(kissSoundDelay);
  ui::AudioPlayer::PlayOneShot(kissSound);
}

void CabaretWildIcon::PlayShowAnimation() const {
  // The animator is optional here; the sound plays without it too.
  if (animator) animator->SetTrigger("Show");
  ui::AudioPlayer::PlayOneShot(showSound);
}

}  // namespace themes::cabaret
