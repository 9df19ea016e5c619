/*
 * Passes settings and the cues of a spin to the slot player within _player. Without a player each
 * call does nothing, and the machine runs on in silence.
 */
#include "AudioPlayerDefaultWrapper.h"

namespace slot_machine {

void AudioPlayerDefaultWrapper::SetSettings(engine::Ref<ui::IAudioSettings> settings) {
  if (_player) _player->GetSlotAudioPlayer().SetSettings(std::move(settings));
}

void AudioPlayerDefaultWrapper::PlayIntro() {
  if (_player) _player->GetSlotAudioPlayer().PlayIntro();
}

void AudioPlayerDefaultWrapper::PlayStartSpin(bool autoSpin) {
  if (_player) _player->GetSlotAudioPlayer().PlayStartSpin(autoSpin);
}

void AudioPlayerDefaultWrapper::PlayStartFreeSpin() {
  if (_player) _player->GetSlotAudioPlayer().PlayStartFreeSpin();
}

void AudioPlayerDefaultWrapper::PlayStartRespin() {
  if (_player) _player->GetSlotAudioPlayer().PlayStartRespin();
}

// Stops the music on the player itself, not through its slot player.
void AudioPlayerDefaultWrapper::StopSpin() {
  if (_player) _player->StopMusic();
}

// StopIntrigueChannel is the counterpart that ends it.
void AudioPlayerDefaultWrapper::PlayStartIntrigue(bool shortIntrigue) {
  if (_player) _player->GetSlotAudioPlayer().PlayStartIntrigue(shortIntrigue);
}

}  // namespace slot_machine
