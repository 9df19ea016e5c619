#pragma once

#include "app/rewards/IRewardsUI.h"

namespace game {

// Shows the player's rewards wherever they are seen, in the folders that know how.
class RewardsUI : public app::IRewardsUI {
 public:
  void UnlockInLobby(const std::string& slot) override;
};

}  // namespace game
