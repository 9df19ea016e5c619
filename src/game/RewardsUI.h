#pragma once

#include "app/rewards/IRewardsUI.h"
#include "engine/Task.h"

namespace game {

// Shows the player's rewards wherever they are seen, in the folders that know how. Gifts have a window, and
// fly from the button by which the player takes them to their counters.
class RewardsUI : public app::IRewardsUI {
 public:
  void ShowBonus(app::Bonus::Link bonus, std::function<void(const engine::Vector3& button)> onClaim) override;
  std::shared_ptr<app::IAction> ShowLevelUpHints(const app::LevelUpToProcess& level) override;
  void Fly(const app::ResourcesBonusReward& reward, const engine::Vector3& from,
           std::function<void()> onLanded) override;
  void ShowMessage(const std::string& text) override;
  void UnlockInLobby(const std::string& slot) override;
  std::shared_ptr<app::IAction> ShowNewSlots(const std::vector<std::string>& slots,
                                             std::shared_ptr<const app::LevelUpData> level,
                                             bool hasQuest) override;
  void Refresh(app::ResourceType type) override { _tasks.Run(AskAnew(type)); }

 private:
  static engine::Task<> AskAnew(app::ResourceType type);

  engine::Tasks _tasks;
};

}  // namespace game
