/*
 * Opens the holiday scene, keeps its parts up to date and takes orders for spins. Open waits for a
 * refresh, shows the content and then listens for changes; each one runs UpdateData, which hands
 * the state to cards, free spin, slot and map, or leaves when the event is over. The free-spin and
 * card views name themselves as the place new spins fly from before they ask for them.
 */
#include "HolidayEventsController.h"

#include <algorithm>

#include "app/connection/CommandReply.h"
#include "app/shop/IPurchases.h"
#include "engine/Answer.h"
#include "engine/During.h"
#include "engine/touch/Touches.h"
#include "framework/analytics/GameAnalytics.h"
#include "framework/texts/Locale.h"
#include "ui/texts/ShortNumber.h"

namespace events::holiday {

using namespace engine;
using framework::Locale;

REGISTER(HolidayEventsGetFreeSpinView)
REGISTER(HolidayEventsBuySpinsCardView)
REGISTER(HolidayEventsController)

// --- Spins to come by

void HolidayEventsGetFreeSpinView::ShowData() {
  const app::Countdown& time = TheEvent().Now().timeToFreeSpin;
  // Button and timer take turns. The end of the timer doesn't show the button itself but asks for
  // the config.
  button->SetActive(time.Left() <= 0);
  if (time.Left() > 0)
    timer->StartTimer(time, [] { TheEvent().RequestConfig(); });
  else
    timer->DisableTimer();
}

void HolidayEventsGetFreeSpinView::CollectFreeSpin() {
  if (!TheEvent().Running()) return;
  // Set before the request: when the count of spins rises, the small slot starts its flight from
  // here.
  Owner().FindAbove<HolidayEventsController>()->miniSlotController->newSpinsStart = &Owner();
  Run(TheEvent().CollectFreeSpin());
}

void HolidayEventsBuySpinsCardView::ShowData(const HolidayEventMultiply& tab) {
  _productId = tab.purchase.productId;
  multiplierLabel->SetText(std::to_string(tab.multiplier) + "x");
  spinsCountLabel->SetText("+" + std::to_string(tab.purchase.spins));
  priceLabel->SetText(app::IPurchases::Current().PriceOf(tab.purchase));
  const int64_t coins = app::IPurchases::Current().CoinsOf(_productId);
  coinsLabel->Owner().SetActive(coins > 0);
  coinsLabel->SetText("+" + ui::ShortNumber(coins));
}

void HolidayEventsBuySpinsCardView::Buy() {
  const auto scene = Owner().FindAbove<HolidayEventsController>();
  scene->miniSlotController->newSpinsStart = &Owner();
  scene->BuySpins(_productId);
}

// --- The scene

void HolidayEventsController::OnStart() {
  framework::WindowActionAnalytics::TrackWindowAction(Owner().Scene()->name, "open");
  Run(Open());
}
void HolidayEventsController::OnDestroy() {
  framework::WindowActionAnalytics::TrackWindowAction(Owner().Scene()->name, "close");
}

Task<> HolidayEventsController::Open() {
  for (const auto& object : disableWhileLoading) object->SetActive(false);
  purchaseInProgressIndicator->SetActive(false);
  co_await OpenDisplay();
  co_await TheEvent().RefreshSoon(untilOneWantsToLeave);  // else the last state is seen until a new one comes
  if (TheEvent().Running()) {
    TheEvent().SelectTab(TheEvent().Now().FindBestTab());
    // Fills the views before they are shown.
    UpdateData();
  }
  co_await ShowSceneContent("lobby.show");
  _connections += TheEvent().OnChange.Connect([this] { UpdateData(); });
  _connections += Touches::OnBack([this] { return OnBack(); });
  // Catches what changed while the content appeared, before anyone listened, and leaves if the
  // event isn't running.
  UpdateData();
}

void HolidayEventsController::UpdateData() {
  // Changes may still arrive while the scene leaves; without this each would start another Leave.
  if (IsLeaving()) return;
  if (!TheEvent().Running()) {
    Run(Leave(Locale::GetText("holiday_over_title"), Locale::GetText("holiday_over")));
    return;
  }
  const HolidayEventsConfig& now = TheEvent().Now();
  timer->StartTimer(now.endIn);
  for (size_t tab = 0; tab < std::min(cardViews.size(), now.multipliers.size()); ++tab)
    cardViews[tab]->ShowData(now.multipliers[tab]);
  getFreeSpinView->ShowData();
  miniSlotController->UpdateData();
  map->UpdateMap();
}

void HolidayEventsController::BuySpins(const std::string& productId) {
  if (!_isBuying && !miniSlotController->IsSpinning()) Run(Buy(productId));
}

// The id is a copy, since the card may get another product while the purchase is awaited.
Task<> HolidayEventsController::Buy(std::string productId) {
  const During buying(_isBuying);
  purchaseInProgressIndicator->SetActive(true);
  co_await Run(TheEvent().BuySpins(std::move(productId)));
  purchaseInProgressIndicator->SetActive(false);
}

// What lies over the rest closes first. Nobody leaves while something turns.
bool HolidayEventsController::OnBack() {
  // The first that says true ends the chain, so one press closes one layer. False comes back only
  // when nothing was open and nothing spins.
  return miniSlotController->rewardWindow->TryClose() || map->TryClose() ||
         miniSlotController->payTable->TryClose() || miniSlotController->IsSpinning();
}

}  // namespace events::holiday
