/*
 * Starts a trigger of the sign together with its sound; without an animator the sound is still
 * played.
 */
#include "Rarure777X2.h"

#include "engine/TypeInfo.h"
#include "ui/sound/AudioPlayer.h"

namespace themes::rarure777 {

REGISTER(Rarure777X2)

void Rarure777X2::Play(const std::string& trigger, const engine::Ref<engine::AudioClip>& sound) const {
  if (animator) animator->SetTrigger(trigger);
  ui::AudioPlayer::PlayOneShot(sound);
}

}  // namespace themes::rarure777
