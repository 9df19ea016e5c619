/*
 * Shows one of two views at a time and holds the subscription that renews them when the sound is
 * switched.
 */
#pragma once

#include "engine/Event.h"
#include "engine/SceneObject.h"

namespace ui {

// The switch for all sound.
class SoundOptionsBtn : public engine::Component {
 public:
  void SwitchSounds();

  engine::Ref<engine::SceneObject> offView, onView;
  void OnStart() override;
  DESCRIBE(SoundOptionsBtn, (Component), offView, onView, SwitchSounds)

 private:
  void UpdateView();

  engine::Connection _audioSwitched;
};

}  // namespace ui
