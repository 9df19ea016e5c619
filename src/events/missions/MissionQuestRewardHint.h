#pragma once

#include "ui/texts/MultiLabelText.h"

namespace events {

// Tells beside the missions' button, for a moment, what a mission that was completed has brought. The button
// itself is still to come.
class MissionQuestRewardHint : public engine::Component {
 public:
  void ShowData(int64_t reward, bool singleReward);

  engine::Ref<ui::MultiLabelText> moneyLabel;
  engine::Ref<engine::SceneObject> oneRewardView, severalRewardsView;
  float showDuration = 3;  // seconds
  DESCRIBE(MissionQuestRewardHint, (Component), moneyLabel, oneRewardView, severalRewardsView, showDuration)

 private:
  engine::Task<> HideLater();

  engine::TaskHandle _hiding;
};

}  // namespace events
