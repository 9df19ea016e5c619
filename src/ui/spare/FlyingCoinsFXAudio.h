#pragma once

#include "ui/sound/AudioPlayer.h"

namespace ui {

// Plays the sound of flying coins each time that it is enabled.
class FlyingCoinsFXAudio : public engine::Component {
 public:
  engine::Ref<engine::AudioClip> clip;

  void OnEnable() override { AudioPlayer::PlayOneShot(clip, Channels::Fx); }
  DESCRIBE(FlyingCoinsFXAudio, (Component), clip)
};

}  // namespace ui
