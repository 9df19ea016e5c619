#pragma once

#include "ui/flights/RewardsUI.h"

namespace game {

// Shows the player's rewards wherever they are seen, in the folders that know how.
class RewardsUI : public ui::RewardsUI {
 public:
  void UnlockInLobby(const std::string& slot) override;
  std::shared_ptr<app::IAction> ShowNewSlots(const std::vector<std::string>& slots,
                                             std::shared_ptr<const app::LevelUpData> level,
                                             bool hasQuest) override;
  void Refresh(app::ResourceType type) override;
};

}  // namespace game
