/*
 * Answers each request for a spin sound with one of the component's entries, turned into a
 * descriptor on a fixed channel. Intro and respin use the Music channel, a reel's stop uses Fx.
 */
#pragma once

#include "engine/Component.h"
#include "ui/sound/AudioPlayerWithSlotSettings.h"

namespace slot_machine {

// A slot's sounds, each moment with its own fades and volume.
class AudioSettings : public engine::Component, public ui::IAudioSettings {
 public:
  Sound GetSlotIntroSound() override { return intro.GetDescriptor(ui::Channels::Music); }
  Sound GetSpinSound(bool autoSpin) override;
  Sound GetFreeSpinSound() override;
  Sound GetRespinSound() override { return respin.GetDescriptor(ui::Channels::Music); }
  Sound GetIntrigueSound(bool shortIntrigue) override {
    // True picks intrigueShort, false intrigueLong. Both go to the Intrigue channel, so stopping
    // that one channel covers either of them.
    return (shortIntrigue ? intrigueShort : intrigueLong).GetDescriptor(ui::Channels::Intrigue);
  }
  Sound GetReelStopSound() override { return reelsStop.GetDescriptor(ui::Channels::Fx); }

  ui::SoundEntry intro, spin, freeSpin, autoSpin, intrigueShort, intrigueLong, reelsStop, respin;
  DESCRIBE(AudioSettings, (Component), intro, spin, freeSpin, autoSpin, intrigueShort, intrigueLong,
           reelsStop, respin)
};

}  // namespace slot_machine
