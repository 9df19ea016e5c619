#pragma once

#include "commerce/promos/PromosWindow.h"
#include "events/kit/EventWindow.h"

namespace events::treasure_hunt {

// Spades and lanterns for less, while the server sells them. The look is that of the offer, not of the hunt.
struct TreasureHuntPromoConfig : EventState {
  commerce::PromoData promo;
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(TreasureHuntPromoConfig, (EventState))
};

class TreasureHuntPromo : public EventOf<TreasureHuntPromoConfig> {
 public:
  using EventOf::EventOf;
  bool HasButton() const override;  // as long as there is a hunt to dig in
};

class TreasureHuntPromoWindow : public commerce::PromosWindowOf<ui::WindowType::TreasureHuntPromoWindow> {
 public:
  static constexpr std::string (*Path)() = nullptr;  // the app itself has its template
  // Over the hunt's own window it is urgent.
  static void Open(bool isUrgent, std::function<void()> onClose = nullptr);
  DESCRIBE(TreasureHuntPromoWindow, (PromosWindowOf))

 protected:
  std::string Folder() const override { return "treasure_hunt/"; }
};

// One purchase of it. How much more it brings is told without a sign.
class TreasureHuntPromosWindowSlot : public commerce::PromosWindowSlot {
 public:
  void ShowData(const app::BankCard& purchase, OnBuyClick onBuyClick) override;
  DESCRIBE(TreasureHuntPromosWindowSlot, (PromosWindowSlot))
};

}  // namespace events::treasure_hunt
