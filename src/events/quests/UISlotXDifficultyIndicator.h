#pragma once

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "lobby/hud/BaseUIComponent.h"

namespace events::quests {

// Tells whoever changes the bet what that means for the quest: an arrow points to how hard it is now, beside
// the bet that is meant for it. A quest that counts only the highest bet asks for it as long as another one
// is set.
class UISlotXDifficultyIndicator : public lobby::BaseUIComponent {
 public:
  void Init(Presenter presenter) override;

  engine::Ref<engine::Animator> animator;  // "isApear", "Easy", "Normal", "Hard"
  engine::Ref<engine::SceneObject> arrow;
  engine::Ref<engine::SceneObject> maxBetHint;
  float showHintTime = 3, arrowMoveTime = 1;  // seconds
  float hardSectorWidth = 1, normalSectorWidth = 1,
        easySectorWidth = 1;  // of the scale, whose middle is the origin
  DESCRIBE(UISlotXDifficultyIndicator, (BaseUIComponent), animator, arrow, maxBetHint, showHintTime,
           arrowMoveTime, hardSectorWidth, normalSectorWidth, easySectorWidth)

 private:
  void UpdateView();
  engine::Task<> ShowHint(int64_t recommendedBet);
  void TerminateHint();
  float CalculatePosition(int bet, int64_t recommendedBet) const;

  engine::TaskHandle _showHint;
};

}  // namespace events::quests
