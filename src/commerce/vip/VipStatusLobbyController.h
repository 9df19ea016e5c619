#pragma once

#include "VipStatusPresenter.h"
#include "app/features/ILobbyStartConrtoller.h"
#include "app/rewards/LevelUpNotificationHandler.h"
#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "engine/SceneObject.h"
#include "engine/motion/Animator.h"
#include "lobby/vip/IVipStatusLobby.h"
#include "ui/texts/BaseTimer.h"

namespace commerce {

// The way to the player's VIP status: how long it lasts, whether its bonus waits, and a sale that runs.
class VipStatusLobbyBtn : public engine::Component {
 public:
  void UpdateData();

  engine::Ref<ui::BaseTimer> saleTimer;
  engine::Ref<ui::BaseTimer> vipStatusTimer;  // there may be none, like the next
  engine::Ref<engine::SceneObject> bonusReady;
  engine::Ref<engine::Animator> saleStateAnimator;  // "expires" in the sale's last minutes, else "regular"
  DESCRIBE(VipStatusLobbyBtn, (Component), saleTimer, vipStatusTimer, bonusReady, saleStateAnimator)

 private:
  engine::Task<> WaitForLastMinutes();

  engine::TaskHandle _lastMinutes;
};

// Shows VIP status in the lobby and on the slot's screen, where the button is there only while a sale runs.
// It opens the VIP window by itself when the bonus is ready, and reminds of a sale that ends.
class VipStatusLobbyController : public engine::Component,
                                 public app::ILobbyStartConrtoller,
                                 public lobby::IVipStatusLobby {
 public:
  bool InProgress() const override { return _inProgress; }
  bool IsVip() const override { return _presenter && _presenter->IsVip(); }
  void OpenWindow() override;

  engine::Ref<VipStatusLobbyBtn> buttonView;
  engine::Ref<engine::SceneObject> vipStatusFrame;  // is there for VIP players; may be none, like the next
  engine::Ref<engine::SceneObject> vipStatusAnimation;  // greets them once a run, and after a purchase
  float frameAnimationLength = 2;                       // seconds
  void OnStart() override;
  void OnUpdate() override;
  DESCRIBE(VipStatusLobbyController, (Component), buttonView, vipStatusFrame, vipStatusAnimation,
           frameAnimationLength, OpenWindow)

 private:
  void ProcessConfigUpdate();
  void TryShowWindow(bool forceShow);
  engine::Task<> ShowWindow();
  engine::Task<> GreetVip();

  bool _inProgress = true;
  engine::Ref<VipStatusPresenter> _presenter;  // none before the game has started
  engine::Ref<app::ISlotMachine> _machine;     // none in the lobby
  engine::TaskHandle _greeting, _showing;
  engine::Connections _connections;
};

// Offers VIP status for less when a new level or the slot's saved state asks for that window.
class LevelUpVipStatusNotificationParser : public app::LevelUpNotificationHandler {
 public:
  std::shared_ptr<app::IAction> TryProcessLevelUp(const app::LevelUpToProcess& level) override;
  void OnStart() override;
  DESCRIBE(LevelUpVipStatusNotificationParser, (LevelUpNotificationHandler))
};

class VipStatusWindowInSlotProcessor : public app::ExtraSpinActionsParserAbstract,
                                       public app::IExtraActionApplyState {
 public:
  bool TryParse(const app::SpinInfo&, app::IExtraSpinActionsContext&) override { return false; }
  void ApplyState(const app::SpinInfo& info) override;
  void OnStart() override;
  DESCRIBE(VipStatusWindowInSlotProcessor, (ExtraSpinActionsParserAbstract))
};

}  // namespace commerce
