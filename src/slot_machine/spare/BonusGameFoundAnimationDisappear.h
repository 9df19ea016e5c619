#pragma once

#include "engine/Geometry.h"
#include "engine/motion/Ease.h"
#include "slot_machine/bonus_room/BonusGameFoundAnimation.h"

namespace slot_machine {

// Its picture or text changes its colour, and as a rule fades.
class BonusGameFoundAnimationDisappear : public BonusGameFoundAnimation {
 public:
  void Play() override;

  engine::Ease easing = engine::Ease::Linear;
  engine::Color sourceColor, targetColor{1, 1, 1, 0};
  float duration = 1;  // seconds
  DESCRIBE(BonusGameFoundAnimationDisappear, (BonusGameFoundAnimation), easing, sourceColor, targetColor,
           duration)
};

}  // namespace slot_machine
