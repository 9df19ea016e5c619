#pragma once

#include "engine/sound/AudioSource.h"

namespace slot_machine {

// Plays the sounds of a running slot. Where none is in the scene, the slot is silent.
class AudioPlayer : public engine::Component {
 public:
  static void PlayReelStop();
  static void PlayIconFX(engine::Ref<engine::AudioClip> clip);

  engine::Ref<engine::AudioClip> reelStop;

  void OnEnable() override;
  void OnDisable() override;
  DESCRIBE(AudioPlayer, (Component), reelStop)

 private:
  engine::Ref<engine::AudioSource> _source;
};

}  // namespace slot_machine
