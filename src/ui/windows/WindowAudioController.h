#pragma once

#include "engine/Component.h"
#include "ui/sound/AudioPlayer.h"

namespace ui {

// What is heard when the window on its object opens and closes.
class WindowAudioController : public engine::Component {
 public:
  engine::Ref<engine::AudioClip> openClip, closeClip;

  void OnWinOpen() const { AudioPlayer::PlayOneShot(openClip, Channels::UI); }
  void OnWinClose() const { AudioPlayer::PlayOneShot(closeClip, Channels::UI); }
  DESCRIBE(WindowAudioController, (Component), openClip, closeClip)
};

}  // namespace ui
