/*
 * Puts a wild's multiplier on its icon, such as "x3", with sound and animation.
 */
#include "FireAndIceSlotIcon.h"

#include "ui/sound/AudioPlayer.h"

namespace themes::fireandice {

REGISTER(FireAndIceSlotIcon)
REGISTER(FireAndIceSlotWildIcon)

void FireAndIceSlotWildIcon::ShowMultiplier(int value) {
  if (value > 0) multiplyer->SetText("x" + std::to_string(value));
  // An inactive icon still gets its text.
  if (!Owner().IsActiveInHierarchy()) return;
  ui::AudioPlayer::PlayOneShot(showMultiplyerSound);
  multiplyerAnimator->SetTrigger("Show");
}

}  // namespace themes::fireandice
