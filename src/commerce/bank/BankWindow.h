#pragma once

#include "BankWindowBannerContainer.h"
#include "BankWindowSlotsContainer.h"
#include "commerce/promos/CashbackHintInWindowsController.h"
#include "ui/windows/WindowOf.h"
#include "ui/windows/WindowService.h"

namespace commerce {

// The game's shop of coins: a card for each pack, and banners of features beside them. Any place opens it by
// WindowService::ShowBank. Features put their banners and their looks of the cards into the place "Bank".
class BankWindow : public ui::WindowOf<ui::WindowType::BankWindow, ui::BankWindowInfo> {
 public:
  void ToDark() override;
  void ToLight() override;

  engine::Ref<engine::SceneObject> busyIndicator;  // while cards or a purchase are awaited; takes the touches
  engine::Ref<engine::SceneObject> closedSign;     // there is nothing to buy
  engine::Ref<BankWindowSlotsContainer> bankWindowSlotsContainer;
  engine::Ref<BankWindowBannerContainer> bankWindowBannerContainer;
  engine::Ref<engine::SceneObject> wOFFullBankBanner, wOFBottomSlot;  // sell a first pack to who has none
  engine::Ref<engine::SpriteRenderer> board;
  engine::Vector2 boardSize, uprightBoardSize;  // without banners
  engine::Vector2 bannerSize;                   // the room for them: beside the cards, or upright above them
  void OnCreate() override;
  void OnLateUpdate() override;
  DESCRIBE(BankWindow, (WindowOf), busyIndicator, closedSign, bankWindowSlotsContainer,
           bankWindowBannerContainer, wOFFullBankBanner, wOFBottomSlot, board, boardSize, uprightBoardSize,
           bannerSize)

 protected:
  void Fill(const ui::BankWindowInfo& info) override;
  void OnClosed() override;

 private:
  void Update();
  engine::Task<> ShowCards();
  void UpdateLayout(const std::string& bannerId);
  bool UpdateWofBanner(const app::BankCard& card);
  void BuyCard(const app::BankCard& card);
  void EndPurchase();
  engine::Ref<CashbackHintInWindowsController> CashbackHint() const;

  bool _hasWofCard = false;  // it lies on its banner or among the cards
  std::string _bought;       // the product that is being paid; empty when none is
  engine::TaskHandle _showing;
  engine::Connections _changes;
  engine::Connection _banners;
};

}  // namespace commerce
