#pragma once

#include "engine/motion/Animator.h"
#include "engine/picture/SpriteRenderer.h"

namespace slot_machine {

// A dice that rolls and then shows what was thrown. Its animator rolls it at "Roll", and lets it jump for one
// more throw at "Impact".
class DiceScatter : public engine::Component {
 public:
  engine::Task<> Dice(int value);
  void PlayAddAttempt() { animator->SetTrigger("Impact"); }

  engine::Ref<engine::Animator> animator;
  engine::Ref<engine::SpriteRenderer> face;
  std::vector<engine::Ref<engine::Sprite>> faces;  // from one to six
  float rollTime = 1;                              // seconds, after which it can be read for a while
  float readTime = 1;
  DESCRIBE(DiceScatter, (Component), animator, face, faces, rollTime, readTime)
};

}  // namespace slot_machine
