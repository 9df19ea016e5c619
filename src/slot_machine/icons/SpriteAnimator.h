#pragma once

#include "engine/Component.h"

namespace slot_machine {

// Shows pictures one after another.
class SpriteAnimator : public engine::Component {
 public:
  enum class State { Stopped, Paused, Played };

  virtual void PlayAnimation() = 0;
  virtual void StopAnimation() = 0;

  State state = State::Stopped;
  DESCRIBE(SpriteAnimator, (Component))
};

}  // namespace slot_machine
