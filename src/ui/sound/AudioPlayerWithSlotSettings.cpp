/*
 * Keeps the settings in use apart from a stack of those put aside. A Pop from the empty stack
 * changes nothing, and an absent sound isn't played.
 */
#include "AudioPlayerWithSlotSettings.h"

#include "AudioPlayer.h"

namespace ui {

void AudioPlayerWithSlotSettings::PushSlotMachineAudioSettings() {
  if (_settings) _settingsStack.push_back(_settings);
}

void AudioPlayerWithSlotSettings::PopSlotMachineAudioSettings() {
  if (_settingsStack.empty()) return;
  _settings = std::move(_settingsStack.back());
  _settingsStack.pop_back();
}

void AudioPlayerWithSlotSettings::PlayIfNotNull(const IAudioSettings::Sound& sound) {
  if (sound) _audioPlayer.Play(*sound);
}

}  // namespace ui
