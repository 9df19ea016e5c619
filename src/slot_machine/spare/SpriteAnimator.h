#pragma once

#include "SpriteSource.h"
#include "engine/picture/SpriteRenderer.h"

namespace slot_machine {

// Shows the pictures of a flip-book on its object, one after another.
class SpriteAnimator : public engine::Component {
 public:
  enum class State { Stopped, Paused, Played };

  void PlayAnimation();  // from the first picture on
  void StopAnimation();

  engine::Ref<SpriteSource> videoSource;
  float speed = 1;
  float duration = 0;  // seconds after which it stops by itself; 0 for never
  State state = State::Stopped;

  void OnCreate() override;
  void OnUpdate() override;
  DESCRIBE(SpriteAnimator, (Component), videoSource, speed, duration, PlayAnimation, StopAnimation)

 private:
  void ShowFrame();

  float _time = 0;
  engine::Ref<engine::SpriteRenderer> _renderer;
};

}  // namespace slot_machine
