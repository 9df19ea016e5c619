#include "BankWindow.h"

#include "app/player/IPurchases.h"
#include "engine/World.h"

namespace commerce {

using namespace engine;

REGISTER_WINDOW(BankWindow, ui::WindowService::ShowBank("trial"))

void BankWindow::Fill(const ui::BankWindowInfo&) { Run(ShowCards()); }

Task<> BankWindow::ShowCards() {
  constexpr double patience = 10;
  for (SceneObject* old : slotsGrid->Owner().Children()) old->Destroy();
  closedSign->SetActive(false);
  busyIndicator->SetActive(true);
  const Ref<app::IPurchases> shop = &app::IPurchases::Current();
  const double end = GetWorld().Now().real + patience;
  co_await Until([=, this] { return shop->IsInitialized() || GetWorld().Now().real >= end; });
  busyIndicator->SetActive(false);

  int count = 0;
  for (const app::BankCard& card : shop->GetBankCards()) {
    if (card.isPromo) continue;
    const auto& model = card.isBestValue ? slotBestPrefab : slotPrefab;
    BankWindowSlot& slot = SceneObject::Clone(*model, slotsGrid->Owner());
    slot.Owner().SetActive(true);
    slot.Show(card, count++, IfAlive(this, &BankWindow::BuyCard));
  }
  slotsGrid->Reposition();
  closedSign->SetActive(count == 0);
}

void BankWindow::BuyCard(const app::BankCard& card) {
  if (!_bought.empty()) return;
  TrackAction("buy:" + card.productId);
  _bought = card.productId;
  busyIndicator->SetActive(true);
  auto& shop = app::IPurchases::Current();
  const auto end = [this](const std::string& productId) {
    if (productId == _bought) EndPurchase();
  };
  _purchase += shop.OnPurchaseSuccess.Connect(end);
  _purchase += shop.OnPurchaseFailed.Connect(end);
  shop.MakePurchase(card.productId, Opened().source, "BankWindow", true);
}

void BankWindow::EndPurchase() {
  _bought.clear();
  _purchase.Clear();
  busyIndicator->SetActive(false);
}

// A payment on its way needs no window.
void BankWindow::OnClosed() { EndPurchase(); }

}  // namespace commerce
