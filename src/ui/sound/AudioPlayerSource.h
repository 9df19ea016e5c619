#pragma once

#include "AudioPlayer.h"

namespace ui {

// Plays a sound on a channel while it is enabled.
class AudioPlayerSource : public engine::Component {
 public:
  engine::Ref<engine::AudioClip> audioClip;
  Channels channel = Channels::Fx;
  bool loop = false;
  bool muteOthers = false;

  void OnEnable() override;
  void OnDisable() override { AudioPlayer::FadeOutAndStop(channel); }
  DESCRIBE(AudioPlayerSource, (Component), audioClip, channel, loop, muteOthers)
};

// Plays the sound of flying coins each time that it is enabled.
class FlyingCoinsFXAudio : public engine::Component {
 public:
  engine::Ref<engine::AudioClip> clip;

  void OnEnable() override { AudioPlayer::PlayOneShot(clip, Channels::Fx); }
  DESCRIBE(FlyingCoinsFXAudio, (Component), clip)
};

}  // namespace ui
