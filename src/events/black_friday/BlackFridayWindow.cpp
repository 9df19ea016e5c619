/*
 * Shows the packs on sale and how many are left, in the window and on the event's button. Both
 * hand a PackagesLeftView a function that counts, and the view calls it in each frame and rolls
 * its plates when the number changes. The window fills one view for each pack that the shop knows,
 * and a tap on one goes back up to the window with the product's id.
 */
#include "BlackFridayWindow.h"

#include <algorithm>

#include "app/services/Projects.h"
#include "app/shop/IPurchases.h"
#include "app/slot/SlotGameStringUtils.h"
#include "framework/texts/StringTemplate.h"
#include "ui/texts/Number.h"

namespace events::black_friday {

REGISTER(PackagesLeftView)
REGISTER(BlackFridayEventButton)
REGISTER(BlackFridayWindowPurchaseView)
REGISTER_EVENT_WINDOW(BlackFridayWindow, "friday", BlackFridayWindow::Open())

static const app::OnlyIn projects{app::ProjectType::VelmoraSlots, app::ProjectType::CobbletonSlots};

static const AddEvent<BlackFridayEvent> friday(3, {.configuration = "eventFriday.configuration",
                                                   .saysWhoAsks = false,
                                                   .bundle = "events/blackfriday",
                                                   .window = "BlackFridayWindow",
                                                   .leftCorner = "BlackFridayLobbyBtnVX",
                                                   .bankBanner = "BlackFridayBankBanner",
                                                   .smallBankBanner = "BlackFridayBotBankBanner",
                                                   .openWindow = BlackFridayWindow::Open,
                                                   .reminder = "blackfriday_endingsoon_reminder"});

// --- How many are left

void PackagesLeftView::Show(std::function<int()> count) {
  // What was shown before is kept, so new data rolls on from the old number.
  _count = std::move(count);
  OnUpdate();
}

// Plates that were still rolling when they were hidden have stopped halfway.
void PackagesLeftView::OnEnable() {
  if (_shown) packagesLeftTextRunner->SetValue(*_shown);
}

void PackagesLeftView::OnUpdate() {
  // Frames may pass before Show has given a function.
  if (!_count) return;
  const int count = std::min(_count(), greatest);
  // A roll starts once for each change; without this it would start again in every frame. The
  // limit comes first, so with 999 a fall from 1200 to 1100 moves nothing.
  if (_shown == count) return;
  if (leftController) leftController->SetActive(count > 0);
  if (soldOutController) soldOutController->SetActive(count < 1);
  // The first number is set at once, as there is none to roll from.
  if (_shown)
    packagesLeftTextRunner->Animate(*_shown, count);
  else
    packagesLeftTextRunner->SetValue(count);
  _shown = count;
  // A box stays while it has at least one pack: with 20 in a box, 45 packs show three boxes and 40
  // show two.
  for (size_t i = 0; i < boxes.size(); ++i) boxes[i]->SetActive(count > int(i) * packagesInBox);
}

void BlackFridayEventButton::Update(const BlackFridayConfig& now) {
  // The function outlives this call, so it holds a copy of the configuration. The countdown in it
  // goes on, which lets the number fall without a new state.
  packagesLeft->Show([now] { return now.PackagesLeft(); });
}

// --- The window

void BlackFridayWindow::Update(const BlackFridayConfig& now) {
  timer->StartTimer(now.endIn);
  for (size_t i = 0; i < purchases.size(); ++i) {
    // ShowData gets the product from the shop, so a pack that the shop can't find is hidden first.
    // When prices arrive the window updates again, and it may then appear. Views beyond the number
    // of packs are hidden too.
    const bool isSold =
        i < now.purchases.size() && app::IPurchases::Current().FindProduct(now.purchases[i].productId);
    purchases[i]->Owner().SetActive(isSold);
    if (isSold) purchases[i]->ShowData(now, now.purchases[i]);
  }
}

// Also how many were left of each pack.
framework::JsonObject BlackFridayWindow::RecordOf(const std::string& action) const {
  framework::JsonObject record = EventWindow::RecordOf(action);
  record.Set("name", "BlackFriday");
  // Now() is read only while the event runs. Purchases are recorded without the counts.
  if (action.starts_with("buy:") || !TheEvent().Running()) return record;
  framework::JsonArray counts;
  for (const BlackFridayPurchase& pack : Now().purchases)
    counts.Add(framework::JsonObject{{"id", pack.productId}, {"count", Now().PackagesLeft(pack)}});
  record.SetArray("counter", counts);
  return record;
}

void BlackFridayWindowPurchaseView::ShowData(const BlackFridayConfig& now, const BlackFridayPurchase& pack) {
  _productId = pack.productId;
  const app::BankCard& card = app::IPurchases::Current().GetProduct(_productId);
  coinsLabel->SetText(ui::Number(card.coins));
  priceLabel->SetText(GetPriceString(card));
  percentageLabel->SetText("+" + std::to_string(card.plusPercentage) + "%");
  const std::string time = app::SlotGameStringUtils::TimeToFormatString(pack.x2Bonus);
  const char* const boosterFor = app::ServiceProvider::ChooseForProject("exp_for", "quests_for", "exp_for");
  x2BonusLabel->SetText(
      framework::StringTemplate(framework::Locale::GetText(boosterFor)).ToString({{"DoubleXpTime", time}}));
  packagesLeft->Show([now, pack] { return now.PackagesLeft(pack); });
}

void BlackFridayWindowPurchaseView::Buy() { Owner().FindAbove<BlackFridayWindow>()->BuyPack(_productId); }

}  // namespace events::black_friday
