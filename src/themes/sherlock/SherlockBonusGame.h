#pragma once

#include "SherlockBonusBulletsController.h"
#include "engine/motion/Animator.h"
#include "slot_machine/bonus/FindingGame.h"

namespace themes::sherlock {

// The player searches a crowded study. What brings no coins is a key, which opens the next of a row of locks.
class SherlockBonusGame : public slot_machine::FindingGame {
 public:
  engine::Ref<engine::SceneObject> keysItemInstance;  // the picture that flies
  engine::Ref<SherlockBonusBulletsController> bulletsController;
  engine::Ref<engine::Animator> darkAnimator;
  DESCRIBE(SherlockBonusGame, (FindingGame), keysItemInstance, bulletsController, darkAnimator)

 protected:
  void Prepare(const Data& data) override;
  engine::Task<> ShowOther(engine::Ref<engine::SceneObject> thing) override;
  void OnLastStep() override { darkAnimator->SetTrigger("Dark"); }
};

}  // namespace themes::sherlock
