#pragma once

#include "CollectReward.h"
#include "engine/picture/ITextView.h"
#include "engine/picture/SpriteRenderer.h"

namespace ui {

// One thing of a reward: its picture, and how much there is of it.
class RewardView : public engine::Component {
 public:
  void Show(const app::ResourcesBonusReward& reward);

  engine::Ref<engine::SpriteRenderer> icon;
  engine::Ref<engine::ITextView> amount;
  engine::Ref<engine::ITextView> multiplier;  // of a booster
  DESCRIBE(RewardView, (Component), icon, amount, multiplier)
};

// All that a reward holds, side by side.
class RewardsRow : public engine::Component {
 public:
  void Show(Rewards rewards);

  engine::Ref<RewardView> model;
  DESCRIBE(RewardsRow, (Component), model)
};

}  // namespace ui
