#pragma once

#include "engine/sound/AudioClip.h"
#include "engine/touch/TouchItem.h"

namespace ui {

// Lets a button give way under the finger.
class PressedLook : public engine::Component {
 public:
  float scale = 0.92f;  // of its object while it is pressed
  engine::Ref<engine::AudioClip> sound;

  void OnStart() override;
  DESCRIBE(PressedLook, (Component), scale, sound)

 private:
  void Show(bool pressed);

  engine::Vector3 _scaleAtRest;
  engine::Connections _touches;
};

}  // namespace ui
