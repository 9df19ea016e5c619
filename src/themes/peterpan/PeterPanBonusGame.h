#pragma once

#include "engine/motion/Animator.h"
#include "slot_machine/bonus/FindingGame.h"

namespace themes::peterpan {

// Barrels on a pier. A snapping turtle comes for the empty ones, and an empty last one ends with a snap.
class PeterPanBonusGame : public slot_machine::FindingGame {
 public:
  engine::Ref<engine::Animator> crocodile;
  DESCRIBE(PeterPanBonusGame, (FindingGame), crocodile)

 protected:
  void Prepare(const Data& data) override;
  engine::Task<> ShowStep(int value, int barrel) override;
  engine::Task<> ShowOther(engine::Ref<engine::SceneObject> barrel) override;
  void OnLastStep() override;
};

}  // namespace themes::peterpan
