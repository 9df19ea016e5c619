#pragma once

#include <string>

#include "engine/Component.h"

namespace slot_machine {

// What happens to a thing once the player has found it.
class BonusGameFoundAnimation : public engine::Component {
 public:
  virtual void Play() = 0;
  DESCRIBE(BonusGameFoundAnimation, (Component), Play)
};

// Its animator has a state for it.
class BonusGameFoundAnimationWithAnimator : public BonusGameFoundAnimation {
 public:
  void Play() override;

  std::string stateName = "found";
  DESCRIBE(BonusGameFoundAnimationWithAnimator, (BonusGameFoundAnimation), stateName)
};

}  // namespace slot_machine
