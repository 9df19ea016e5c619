/*
 * Shows the packs of coins for sale and keeps cards, banners and board in step. Fill subscribes to
 * the shop and starts ShowCards through Update; a purchase, changed cards or a moved first-pack
 * banner start it anew. The slots container lays the cards and calls back UpdateWofBanner, which
 * decides whether the sixth pack lies on its banner. Card and banner both buy through BuyCard, and
 * _bought marks the payment until EndPurchase.
 */
#include "BankWindow.h"

#include "app/player/User.h"
#include "app/shop/IPurchases.h"
#include "engine/UntilOrAfter.h"
#include "engine/World.h"
#include "ui/windows/WindowManager.h"

namespace commerce {

using namespace engine;

REGISTER_WINDOW(BankWindow, ui::WindowService::ShowBank("trial"))

static constexpr auto WOF_BANNER_ID = "WOF";

void BankWindow::OnCreate() {
  _banners = bankWindowBannerContainer->OnBannerUpdate.Connect(
      [this](const std::string& bannerId) { UpdateLayout(bannerId); });
}

// Each purchase may change what is sold, wherever it was begun. So may an event that begins or ends.
void BankWindow::Fill(const ui::BankWindowInfo&) {
  auto& shop = app::IPurchases::Current();
  const auto end = [this](const std::string& productId) {
    // Purchases begun elsewhere are announced here too; those of another product leave the wait
    // for this one as it is.
    if (productId == _bought) EndPurchase();
  };
  _changes += shop.OnPurchaseSuccess.Connect(end);
  _changes += shop.OnPurchaseFailed.Connect(end);
  _changes += shop.OnPurchaseSuccess.Connect([this](const auto&) { Update(); });
  _changes += shop.OnCardsChanged.Connect([this] { Update(); });
  Update();
}

void BankWindow::Update() {
  _showing.Stop();
  _showing = Run(ShowCards());
}

Task<> BankWindow::ShowCards() {
  constexpr double patience = 10;
  _hasWofCard = false;
  bankWindowSlotsContainer->ClearSlots();
  closedSign->SetActive(false);
  busyIndicator->SetActive(true);
  const Ref<app::IPurchases> shop = &app::IPurchases::Current();
  // After ten seconds the run goes on with what the shop has; a later OnCardsChanged starts it
  // afresh.
  co_await UntilOrAfter(patience, [=] { return shop->IsInitialized(); });
  co_await Run(bankWindowSlotsContainer->SetupCards(
      IfAlive(this, &BankWindow::BuyCard),
      [this](const app::BankCard& card) { return UpdateWofBanner(card); }));
  busyIndicator->SetActive(!_bought.empty());
  // Needed here too, since UpdateWofBanner isn't called when there are fewer than six packs or the
  // sixth stands out.
  bankWindowBannerContainer->BankInitedAndBannerEnabledToShow();
  closedSign->SetActive(bankWindowSlotsContainer->Cards().empty());
  if (const auto hint = CashbackHint()) hint->SetPurchases(bankWindowSlotsContainer->Cards());
}

// Beside the cards lie the banners, and on an upright screen above them. The board is as large as both need.
void BankWindow::OnLateUpdate() {
  constexpr float edge = 0.45f, sign = 1.15f, halfCard = 1.75f;
  const bool isUpright = GetWorld().screen.y > GetWorld().screen.x;
  const bool hasBanner = bankWindowBannerContainer->IsBannerPresent();
  Vector2 size = isUpright ? uprightBoardSize : boardSize, room;
  if (hasBanner) (isUpright ? room.y : room.x) = isUpright ? bannerSize.y : bannerSize.x;
  size = size + room;
  const Vector2 corner = size / 2;
  // Comes before the early return, because the number of cards can change while the board keeps
  // its size. With a 12 by 7 board and a banner 3 wide, the board becomes 15 by 7 and the first
  // row lies at x = 1.5, y = 3.5 - 1.15 - 1.75 = 0.6.
  bankWindowSlotsContainer->FitInto({room.x / 2, corner.y - sign - room.y - halfCard}, isUpright ? 2 : 3);
  if (board->size == size) return;

  board->size = size;
  const auto place = [](SceneObject& part, float x, float y) {
    part.transform.SetPosition({x, y, part.transform.Position().z});
  };
  place(*board->Owner().FindChild("Sign"), 0, corner.y - 0.25f);
  place(*board->Owner().FindChild("Close"), corner.x - 0.4f, corner.y - 0.4f);
  if (isUpright)
    place(*bankWindowBannerContainer->bannersRoot, 0, corner.y - sign - room.y / 2);
  else
    place(*bankWindowBannerContainer->bannersRoot, edge + room.x / 2 - corner.x, (edge - sign) / 2);
}

// A pack whose banner gives way to another one lies among the cards, until it has its place again.
void BankWindow::UpdateLayout(const std::string& bannerId) {
  // HideBanner raises this event after it has removed the entry, so a first-pack banner that is
  // gone starts nothing.
  if (_hasWofCard && bannerId == WOF_BANNER_ID && bankWindowBannerContainer->HasBanner(bannerId)) Update();
}

// Tells whether the banner sells it, or another one has its place.
bool BankWindow::UpdateWofBanner(const app::BankCard& card) {
  const app::SlotUserProfile* player = app::User::UserData();
  // Without user data the player counts as one who has paid. Priority 0 lets a banner of priority
  // 1 take the place.
  if (!player || player->donate != 0)
    bankWindowBannerContainer->HideBanner(WOF_BANNER_ID);
  else if (!bankWindowBannerContainer->HasBanner(WOF_BANNER_ID))
    bankWindowBannerContainer->ShowBanner(WOF_BANNER_ID, {.full = wOFFullBankBanner, .bottom = wOFBottomSlot},
                                          0);
  bankWindowBannerContainer->BankInitedAndBannerEnabledToShow();
  // Set after the arranging above, whose OnBannerUpdate could otherwise call Update from within
  // the running ShowCards. If a finger delays the arranging, the banner is still inactive, the
  // pack goes among the cards, and the later event moves it.
  _hasWofCard = true;
  const auto banner = bankWindowBannerContainer->GetBanner(WOF_BANNER_ID);
  if (!banner || !banner->IsActive()) return false;
  banner->Get<BaseBankWindowSlot>()->UpdateData(card, IfAlive(this, &BankWindow::BuyCard));
  return true;
}

void BankWindow::BuyCard(const app::BankCard& card) {
  if (!_bought.empty()) return;
  TrackAction("buy:" + card.productId);
  // Set before the call, so that an answer given during it finds its product.
  _bought = card.productId;
  busyIndicator->SetActive(true);
  app::IPurchases::Current().MakePurchase(card.productId, Opened().source, "BankWindow", true);
}

void BankWindow::EndPurchase() {
  _bought.clear();
  busyIndicator->SetActive(_showing.IsRunning());
}

// A payment on its way needs no window.
void BankWindow::OnClosed() {
  _changes.Clear();
  // Stopped before EndPurchase, which leaves the indicator on while this task runs.
  _showing.Stop();
  EndPurchase();
  bankWindowSlotsContainer->ClearSlots();
}

Ref<CashbackHintInWindowsController> BankWindow::CashbackHint() const {
  return Owner().Find<CashbackHintInWindowsController>(SceneObject::Among::All);
}
void BankWindow::ToDark() {
  WindowOf::ToDark();
  if (const auto hint = CashbackHint()) hint->Deactivate();
}
void BankWindow::ToLight() {
  WindowOf::ToLight();
  const auto hint = CashbackHint();
  if (hint && !ui::WindowManager::Current().CanOpenNewWindow()) hint->Activate();
}

}  // namespace commerce
