#pragma once

#include "engine/Geometry.h"
#include "engine/motion/Animator.h"
#include "engine/sound/AudioClip.h"

namespace themes::jungle {

// A palm of the bonus game. Its coconuts show what they are worth; one falls at a time and grows again.
class JungleBonusPalm : public engine::Component {
 public:
  void SetData(const std::vector<int64_t>& multipliers);  // by coconut, for a new game
  void Shake();                                           // it is hit
  engine::Vector3 DropCoconut(int coconut);               // gives its place in the world

  std::vector<engine::Ref<engine::Animator>> coconuts;  // with a text each
  engine::Ref<engine::Animator> animator;
  engine::Ref<engine::AudioClip> hitSound, fallSound;
  bool locked = false;  // nobody can hit it now
  DESCRIBE(JungleBonusPalm, (Component), coconuts, animator, hitSound, fallSound)
};

}  // namespace themes::jungle
