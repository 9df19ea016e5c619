#pragma once

#include "VipStatusPresenter.h"
#include "engine/picture/TextMesh.h"
#include "ui/texts/BaseTimer.h"
#include "ui/windows/WindowOf.h"

namespace commerce {

// Offers VIP status to a player who hasn't got it, and closes once they have.
template <ui::WindowType type>
class BaseVipStatusWindow : public ui::WindowOf<type> {
 public:
  engine::Ref<engine::SceneObject> busyIndicator;
  engine::Ref<engine::TextMesh> daysLabel, coinsLabel, ticketsLabel;
  engine::Ref<engine::SceneObject> buyBtn, closedSign;  // one of them shows: there may be no shop
  engine::Ref<engine::TextMesh> priceLabel;

  void Buy() { this->Run(BuyOffer()); }
  DESCRIBE(BaseVipStatusWindow, (ui::WindowOf<type>), busyIndicator, daysLabel, coinsLabel, ticketsLabel,
           buyBtn, closedSign, priceLabel, Buy)

 protected:
  void Fill(const ui::Nothing&) override;
  void OnClosed() override { _changes.Clear(); }
  virtual const std::string& ProductToBuy(const IVipStatusConfig& config) const = 0;
  virtual void ActualUpdateView(const IVipStatusConfig& /*config*/) {}

 private:
  engine::Task<> ShowOffer();
  engine::Task<> BuyOffer();

  bool _isBuying = false;
  engine::Connections _changes;
};

// At the full price.
class BuyVipStatusWindow : public BaseVipStatusWindow<ui::WindowType::BuyVipStatusWindow> {
 public:
  DESCRIBE(BuyVipStatusWindow, (BaseVipStatusWindow))

 protected:
  const std::string& ProductToBuy(const IVipStatusConfig& config) const override {
    return config.regularPayment;
  }
};

// For less, as long as the sale lasts.
class BuyVipStatusDiscountWindow : public BaseVipStatusWindow<ui::WindowType::BuyVipStatusDiscountWindow> {
 public:
  engine::Ref<engine::TextMesh> fullPriceLabel, saleDescription;  // how much less
  engine::Ref<ui::BaseTimer> timer;
  DESCRIBE(BuyVipStatusDiscountWindow, (BaseVipStatusWindow), fullPriceLabel, saleDescription, timer)

 protected:
  const std::string& ProductToBuy(const IVipStatusConfig& config) const override {
    return config.timerPayment;
  }
  void ActualUpdateView(const IVipStatusConfig& config) override;
};

}  // namespace commerce
