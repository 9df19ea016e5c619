#pragma once

#include "engine/picture/TextMesh.h"
#include "ui/PressedLook.h"
#include "ui/rewards/CollectReward.h"
#include "ui/windows/WindowOf.h"

namespace events::return_reward {

// What awaits a player who has been away for long.
struct ReturnReward {
  int64_t money = 0;
  int x4Exp = 0;  // seconds of four times the experience
  DESCRIBE(ReturnReward, (), money, x4Exp)
};

struct ReturnRewardWindowInfo {
  ReturnReward reward;
  ui::Claim claim;
};

// Welcomes them with it.
class ReturnRewardWindow : public ui::WindowOf<ui::WindowType::ReturnRewardWindow, ReturnRewardWindowInfo> {
 public:
  void Collect();
  bool TryClose() override;

  engine::Ref<engine::TextMesh> moneyLabel, boosterLabel;
  engine::Ref<ui::PressedLook> collectButton;  // from which the coins fly
  DESCRIBE(ReturnRewardWindow, (WindowOf), moneyLabel, boosterLabel, collectButton, Collect)

 protected:
  void Fill(const ReturnRewardWindowInfo& info) override;

 private:
  bool _isBusy = false;
};

// Asks for it each time the lobby opens.
class ReturnRewardLobbyController : public engine::Component {
 public:
  void OnStart() override;
  DESCRIBE(ReturnRewardLobbyController, (Component))
};

}  // namespace events::return_reward
