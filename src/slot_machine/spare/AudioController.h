#pragma once

#include <map>
#include <vector>

#include "engine/Component.h"
#include "ui/sound/AudioPlayerWithSlotSettings.h"

namespace slot_machine {

// A slot's sounds as mere lists that take turns. A long sound is music, which loops and fades slowly; a short
// one waits for the one before it.
class AudioController : public engine::Component, public ui::IAudioSettings {
 public:
  using Clip = engine::Ref<engine::AudioClip>;
  using Clips = std::vector<Clip>;

  Sound GetSlotIntroSound() override { return std::nullopt; }
  Sound GetSpinSound(bool autoSpin) override;
  Sound GetFreeSpinSound() override { return GetMusic(freeSpin, freeSpinVolume); }
  Sound GetRespinSound() override;
  Sound GetIntrigueSound(bool shortIntrigue) override;
  Sound GetReelStopSound() override;

  Clips spin, freeSpin, autoSpin;
  float spinVolume = ui::defaultVolume, freeSpinVolume = ui::defaultVolume,
        autoSpinVolume = ui::defaultVolume;
  Clips intrigueSpin;  // the short one, the long one
  Clips reelsStopSounds;
  Clip respinSound;
  float respinSoundVolume = ui::defaultVolume;
  float fadeIn = 0.4f;  // seconds
  float fadeOut = 0.4f;
  float loopMusicFadeOut = 3;
  DESCRIBE(AudioController, (Component), spin, freeSpin, autoSpin, spinVolume, freeSpinVolume, autoSpinVolume,
           intrigueSpin, reelsStopSounds, respinSound, respinSoundVolume, fadeIn, fadeOut, loopMusicFadeOut)

 private:
  // The next clip's turn comes once this one is heard.
  Sound GetMusic(const Clips& clips, float volume);
  Sound CreateDescriptor(ui::Channels channel, const Clip& clip, float volume = ui::defaultVolume) const;

  std::map<const Clips*, size_t> _iterators;
};

}  // namespace slot_machine
