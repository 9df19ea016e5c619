#pragma once

#include "app/rewards/IRewardsUI.h"

namespace ui {

// Gifts have a window, and fly from the button by which the player takes them to their counters.
class RewardsUI : public app::IRewardsUI {
 public:
  void ShowBonus(app::Bonus::Link bonus, std::function<void(const engine::Vector3& button)> onClaim) override;
  std::shared_ptr<app::IAction> ShowLevelUpHints(const app::LevelUpToProcess& level) override;
  void Fly(const app::ResourcesBonusReward& reward, const engine::Vector3& from,
           std::function<void()> onLanded) override;
  void ShowMessage(const std::string& text) override;
};

}  // namespace ui
