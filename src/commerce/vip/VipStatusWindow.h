#pragma once

#include "VipStatusPresenter.h"
#include "engine/picture/TextMesh.h"
#include "ui/texts/BaseTimer.h"
#include "ui/windows/WindowOf.h"

namespace commerce {

// Counts down to a change, after which it shows something else.
class VipStatusWindowBonusTimerView : public ui::BaseTimer {
 public:
  engine::Ref<engine::SceneObject> readyView, notReadyView;  // one of them shows
  void DisableTimer(bool hide = true) override;
  DESCRIBE(VipStatusWindowBonusTimerView, (BaseTimer), readyView, notReadyView)

 protected:
  void OnStartTimer() override { ShowReady(false); }

 private:
  void ShowReady(bool isReady) const;
};

// Tells a long time in words.
class VipStatusWindowTitleTimerView : public VipStatusWindowBonusTimerView {
 public:
  DESCRIBE(VipStatusWindowTitleTimerView, (VipStatusWindowBonusTimerView))

 protected:
  void ShowTime(int64_t seconds) override;
};

// The player's VIP status: how long it lasts, the bonus that comes with it, and a way to have it longer.
class VipStatusWindow : public ui::WindowOf<ui::WindowType::VipStatusWindow> {
 public:
  engine::Ref<engine::SceneObject> busyIndicator;
  engine::Ref<ui::BaseTimer> vipStatusTimer, bonusTimer;
  engine::Ref<engine::TextMesh> bonusCoinsLabel, bonusTicketsLabel;
  engine::Ref<engine::SceneObject> bonusCollectBtn;
  engine::Ref<engine::SceneObject> buyView;  // where there is something to buy
  engine::Ref<engine::TextMesh> priceLabel, description;
  engine::Ref<engine::SceneObject> fullPrice;  // struck out beside the price, for who pays less
  engine::Ref<engine::TextMesh> fullPriceInContinueLabel;

  void BuyVipStatus();  // or more of it
  void GetReward();
  DESCRIBE(VipStatusWindow, (WindowOf), busyIndicator, vipStatusTimer, bonusTimer, bonusCoinsLabel,
           bonusTicketsLabel, bonusCollectBtn, buyView, priceLabel, description, fullPrice,
           fullPriceInContinueLabel, BuyVipStatus, GetReward)

 protected:
  void Fill(const ui::Nothing&) override;
  void OnClosed() override;

 private:
  void Refresh();
  void UpdateView();
  void UpdateBonus(const IVipStatusConfig& config);
  void UpdateBuyBtn();
  const std::string& ProductToBuy() const;
  engine::Task<> WaitForPrices();
  engine::Task<> Buy();

  engine::TaskHandle _buying;
  engine::Connections _changes;
};

}  // namespace commerce
