#pragma once

#include <optional>
#include <vector>

#include "AudioDescriptor.h"

namespace ui {

class AudioPlayer;

// The sounds of a slot machine for the moments of a spin. What it hasn't got is silent.
class IAudioSettings {
 public:
  using Sound = std::optional<AudioDescriptor>;

  virtual ~IAudioSettings() = default;
  virtual Sound GetSlotIntroSound() = 0;
  virtual Sound GetSpinSound(bool autoSpin) = 0;
  virtual Sound GetFreeSpinSound() = 0;
  virtual Sound GetRespinSound() = 0;
  virtual Sound GetIntrigueSound(bool shortIntrigue) = 0;
  virtual Sound GetReelStopSound() = 0;
};

// Plays the sounds of the slot machine on screen. While a small machine plays in a window over a large one,
// it keeps the sounds of the large one.
class AudioPlayerWithSlotSettings {
 public:
  explicit AudioPlayerWithSlotSettings(AudioPlayer& audioPlayer) : _audioPlayer(audioPlayer) {}

  void SetSettings(engine::Ref<IAudioSettings> settings) { _settings = std::move(settings); }
  void PushSlotMachineAudioSettings();
  void PopSlotMachineAudioSettings();

  void PlayIntro() { Play(&IAudioSettings::GetSlotIntroSound); }
  void PlayStartSpin(bool autoSpin) { Play(&IAudioSettings::GetSpinSound, autoSpin); }
  void PlayStartFreeSpin() { Play(&IAudioSettings::GetFreeSpinSound); }
  void PlayStartRespin() { Play(&IAudioSettings::GetRespinSound); }
  void PlayStartIntrigue(bool shortIntrigue) { Play(&IAudioSettings::GetIntrigueSound, shortIntrigue); }
  void PlayReelStop() { Play(&IAudioSettings::GetReelStopSound); }

 private:
  template <class... Args>
  void Play(IAudioSettings::Sound (IAudioSettings::*moment)(Args...), Args... args) {
    if (_settings) PlayIfNotNull((*_settings.*moment)(args...));
  }
  void PlayIfNotNull(const IAudioSettings::Sound& sound);

  AudioPlayer& _audioPlayer;
  engine::Ref<IAudioSettings> _settings;
  std::vector<engine::Ref<IAudioSettings>> _settingsStack;
};

}  // namespace ui
