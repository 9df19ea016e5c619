#pragma once

#include "AudioDescriptor.h"
#include "engine/Component.h"

namespace ui {

// The music of a scene, while it is enabled.
class BackgroundMusicComponent : public engine::Component {
 public:
  bool mainMusic = false;  // else it takes the place of the scene's music for a while
  SoundEntry audioInfo;
  bool playOnEnable = true;

  void Play();
  void Stop();

  void OnEnable() override;
  void OnDisable() override { Stop(); }
  DESCRIBE(BackgroundMusicComponent, (Component), mainMusic, audioInfo, playOnEnable, Play, Stop)

 private:
  engine::Task<> HandOver();
};

}  // namespace ui
