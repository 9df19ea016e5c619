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

}  // namespace ui
