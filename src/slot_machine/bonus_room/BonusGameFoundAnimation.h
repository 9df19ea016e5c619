#pragma once

#include <string>

#include "engine/Component.h"
#include "engine/Geometry.h"
#include "engine/motion/Ease.h"

namespace slot_machine {

// What happens to a thing once the player has found it.
class BonusGameFoundAnimation : public engine::Component {
 public:
  virtual void Play() = 0;
  DESCRIBE(BonusGameFoundAnimation, (Component), Play)
};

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

// Its animator has a state for it.
class BonusGameFoundAnimationWithAnimator : public BonusGameFoundAnimation {
 public:
  void Play() override;

  std::string stateName = "found";
  DESCRIBE(BonusGameFoundAnimationWithAnimator, (BonusGameFoundAnimation), stateName)
};

}  // namespace slot_machine
