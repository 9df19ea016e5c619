#pragma once

#include "BankWindowSlot.h"
#include "engine/touch/Grid.h"
#include "ui/windows/WindowOf.h"
#include "ui/windows/WindowService.h"

namespace commerce {

// The game's shop of coins: a card for each pack. Any place opens it by WindowService::ShowBank.
class BankWindow : public ui::WindowOf<ui::WindowType::BankWindow, ui::BankWindowInfo> {
 public:
  engine::Ref<engine::SceneObject> busyIndicator;  // while cards or a purchase are awaited; takes the touches
  engine::Ref<engine::SceneObject> closedSign;     // there is nothing to buy
  engine::Ref<engine::Grid> slotsGrid;
  engine::Ref<BankWindowSlot> slotPrefab, slotBestPrefab;  // for most cards, and for the one that stands out
  DESCRIBE(BankWindow, (WindowOf), busyIndicator, closedSign, slotsGrid, slotPrefab, slotBestPrefab)

 protected:
  void Fill(const ui::BankWindowInfo& info) override;
  void OnClosed() override;

 private:
  engine::Task<> ShowCards();
  void BuyCard(const app::BankCard& card);
  void EndPurchase();

  std::string _bought;  // the product that is being paid; empty when none is
  engine::Connections _purchase;
};

}  // namespace commerce
