#pragma once

#include "engine/Geometry.h"
#include "engine/motion/Tween.h"
#include "engine/sound/AudioClip.h"
#include "engine/touch/TouchItem.h"

namespace ui {

// Lets a button give way under the finger.
class PressedLook : public engine::Component {
 public:
  float scale = 0.92f;                          // of its object while it is pressed
  engine::Color shade{0.82f, 0.78f, 0.88f, 1};  // over its picture while it is pressed
  engine::Ref<engine::AudioClip> sound;

  // What can't be used is grey and takes no touch.
  void SetUsable(bool usable);

  void OnStart() override;
  DESCRIBE(PressedLook, (Component), scale, shade, sound, _isUsable, SetUsable)

 private:
  void Show(bool pressed);

  bool _isUsable = true;
  engine::Vector3 _scaleAtRest;
  engine::Tween _motion;
  engine::Color _colorAtRest;
  engine::Connections _touches;
};

}  // namespace ui
