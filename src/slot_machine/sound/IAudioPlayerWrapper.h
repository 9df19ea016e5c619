#pragma once

#include "ui/sound/AudioPlayer.h"

namespace slot_machine {

// All sounds of one slot machine go through it, so that another kind of machine can have its own way.
class IAudioPlayerWrapper {
 public:
  using Clip = engine::Ref<engine::AudioClip>;
  using Channels = ui::Channels;

  virtual ~IAudioPlayerWrapper() = default;

  // The moments of a spin. What the slot's settings haven't got is silent.
  virtual void SetSettings(engine::Ref<ui::IAudioSettings> settings) = 0;
  virtual void PlayIntro() = 0;
  virtual void PlayStartSpin(bool autoSpin) = 0;
  virtual void PlayStartFreeSpin() = 0;
  virtual void PlayStartRespin() = 0;
  virtual void StopSpin() = 0;
  virtual void PlayStartIntrigue(bool shortIntrigue) = 0;  // short when only one reel has it
  virtual void StopIntrigueChannel() = 0;

  // Any other sound.
  virtual void Play(Clip clip, Channels channel, bool muteOtherChannels, float volume) = 0;
  virtual void PlayWitoutFadeIn(Clip clip, Channels channel, bool muteOtherChannels, float volume) = 0;
  virtual void PlayLooped(Clip clip, Channels channel, bool muteOtherChannels, float volume) = 0;
  virtual void PlayOneShot(const Clip& clip, Channels channel) = 0;
  virtual void FadeOutAndStop(Channels channel) = 0;
};

}  // namespace slot_machine
