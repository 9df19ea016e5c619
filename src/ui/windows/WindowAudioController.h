#pragma once

#include "engine/Component.h"
#include "engine/sound/AudioClip.h"

namespace ui {

// What is heard when the window on its object opens and closes.
class WindowAudioController : public engine::Component {
 public:
  engine::Ref<engine::AudioClip> openClip, closeClip;

  void OnWinOpen() const { Play(openClip); }
  void OnWinClose() const { Play(closeClip); }
  DESCRIBE(WindowAudioController, (Component), openClip, closeClip)

 private:
  void Play(const engine::Ref<engine::AudioClip>& clip) const;
};

}  // namespace ui
