#pragma once

#include "FriendsPresenter.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/picture/TextMesh.h"
#include "engine/touch/ProgressBar.h"
#include "engine/touch/Toggle.h"

namespace social {

// The way from one friend to many, with what each step brings. Those who play fill the bar; those who could
// be called back show how far it would go.
class FriendsProgressComponent : public engine::Component {
 public:
  void ShowData(const FriendsConfig& config);

  engine::Ref<engine::ProgressBar> activeFriendsProgress, notActiveFriendsProgress;
  engine::Ref<engine::Toggle> rewardStep;  // to copy
  float firstRewardStepOffset = 1;         // from the bar's ends to the outer steps
  DESCRIBE(FriendsProgressComponent, (Component), activeFriendsProgress, notActiveFriendsProgress, rewardStep,
           firstRewardStepOffset)

 private:
  std::vector<engine::Ref<engine::SceneObject>> _steps;
};

// Where so many friends are on the bar, from 0 to 1. The outer steps keep the offset from its ends.
float PlaceOnFriendsBar(int friends, const std::vector<FriendsRewardStep>& steps, float offset);

}  // namespace social
