#pragma once

#include "engine/SceneObject.h"
#include "engine/motion/Animator.h"
#include "ui/texts/TextRunner.h"

namespace themes::luckychilli {

// Counts the respins of the bonus game, and in the end its coins.
class LuckyChilliBonusStepsPanel : public engine::Component {
 public:
  void MoveToStep(int step);
  void SwitchToMoney();
  void AddCoins(int64_t coins);
  engine::Vector3 GetRewardPosition() const { return reward->Owner().transform.WorldPosition(); }

  std::vector<engine::Ref<engine::SceneObject>> steps;  // one burns for each respin that is left
  engine::Ref<ui::TextRunner> reward;
  engine::Ref<engine::Animator> animator;  // "UpdateSteps", "ValuePanel", "ValueActive"
  float changeStateAnimLenght = 0.53f;     // seconds
  DESCRIBE(LuckyChilliBonusStepsPanel, (Component), steps, reward, animator, changeStateAnimLenght)

 private:
  int64_t _coins = 0;
};

}  // namespace themes::luckychilli
