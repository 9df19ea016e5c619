/*
 * Plays slot sounds through the player that was enabled last in the current world. The static
 * methods find it in running, and do nothing when there is none.
 */
#include "AudioPlayer.h"

#include "engine/World.h"

namespace slot_machine {

REGISTER(AudioPlayer)

static const engine::PerWorld<engine::Ref<AudioPlayer>> running;

void AudioPlayer::OnEnable() {
  if (!_source) _source = &Owner().Add<engine::AudioSource>();
  *running = this;
}

void AudioPlayer::OnDisable() {
  // Another player may have been enabled since, and it must stay registered.
  if (*running == this) *running = nullptr;
}

void AudioPlayer::PlayReelStop() {
  if (const auto& player = *running) PlayIconFX(player->reelStop);
}

void AudioPlayer::PlayIconFX(engine::Ref<engine::AudioClip> clip) {
  if (const auto& player = *running; player && clip) player->_source->PlayOneShot(*clip);
}

}  // namespace slot_machine
