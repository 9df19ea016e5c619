/*
 * Offers more spins for a quest and reports through the offer's shared isBought flag whether they
 * were bought. Offer fills the window and starts to follow payments and the event. A purchase ends
 * in BuySpins, or in OnState if the spins show up in the event's state first, while a refusal goes
 * through Refuse, which may ask once more in a second window.
 */
#include "BuySpinsWindow.h"

#include <numeric>

#include "app/shop/IPurchases.h"
#include "ui/texts/Number.h"
#include "ui/texts/ShortNumber.h"
#include "ui/widgets/Rows.h"

namespace events::journey {

using engine::Task;

// A quest that is nearly done.
static BuySpinsOffer OfferForTrial() {
  return {.spinsCount = 10,
          .productId = "journey_spins",
          .quest = std::make_shared<quests::SlotXQuest>(framework::JsonObject(
              R"({"type": "win_n_coins_for_m_spins", "goal": 5000, "progress": 3800})")),
          .showConfirm = true};
}
REGISTER(BuySpinsWindowLevelView)
REGISTER_EVENT_WINDOW(BuySpinsWindow, "journey", BuySpinsWindow::Show(OfferForTrial()))
REGISTER_EVENT_WINDOW(BuySpinsCancelWindow, "journey", BuySpinsCancelWindow::Show(OfferForTrial()))

void BuySpinsWindowLevelView::Show(int level, int current, bool isChest) {
  // With the current level at 3, level 2 is complete, 3 active and 4 inactive. The chest has none
  // of these views, but its dots follow the same rule as the others.
  levelLabel->SetText(isChest ? "" : std::to_string(level));
  chestView->SetActive(isChest);
  completeView->SetActive(!isChest && level < current);
  activeView->SetActive(!isChest && level == current);
  inactiveView->SetActive(!isChest && level > current);
  dot->SetActive(level > 1);
  dotOn->SetActive(level > 1 && level <= current);
}

void BaseBuySpinsWindow::Offer(BuySpinsOffer offer) {
  constexpr int firstLevelWithRoad = 3;
  _offer = std::move(offer);
  spinsCountLabel->SetText("+" + std::to_string(_offer.spinsCount));
  OnPrices();
  icon->ShowIcon(*_offer.quest);
  // Shows what is left to do: a goal of 5000 with a progress of 3800 gives 1200.
  iconsCountLabel->SetText(ui::Number(_offer.quest->Now().goal - _offer.quest->Now().progress));

  // Captures the shared flag and not the window. The |= keeps a purchase on record when another
  // product is paid for later.
  _payment = app::IPurchases::Current().OnPurchaseSuccess.Connect(
      [isBought = _offer.isBought, product = _offer.productId](const std::string& id) {
        *isBought |= id == product;
      });
  JourneyEvent& event = TheEvent();
  // Taken before Follow, since OnState needs it to tell a new state from the one in which the
  // offer was made.
  _stateAtOffer = event.GetState();
  Follow(event);
  parts->Reposition();
  if (!event.Running()) return;
  // The chest counts as one more level: seven quests give the levels 1 to 8, with the chest at 8.
  const int current = event.Now().level, chest = int(event.Now().quests.size()) + 1;
  progressView->SetActive(current >= firstLevelWithRoad);
  std::vector<int> levels(static_cast<size_t>(chest));
  std::iota(levels.begin(), levels.end(), 1);
  ui::ShowRows(*progressView, *levelViewPrefab, levels,
               [=](auto& view, int level) { view.Show(level, current, level == chest); });
}

void BaseBuySpinsWindow::OnPrices() {
  priceLabel->SetText(app::IPurchases::Current().PriceOf(_offer.productId));
  const int64_t coins = app::IPurchases::Current().CoinsOf(_offer.productId);
  coinsLabel->Owner().SetActive(coins > 0);
  coinsLabel->SetText("+" + ui::ShortNumber(coins));
}

// The quest knows of the spins before the window closes, unless the server is in trouble. They are there all
// the same, and it goes on.
Task<> BaseBuySpinsWindow::BuySpins() {
  if (co_await BaseEventWindow::Buy(_offer.productId, "BuySpinsWindow", "BuySpinsWindow")) Close();
}

// A payment that is confirmed late brings the spins, too.
void BaseBuySpinsWindow::OnState() {
  const auto state = TheEvent().GetState();
  if (state == _stateAtOffer || state->Quest().Now().state.spinsLeft < 1) return;
  *_offer.isBought = true;
  Close();
}

Task<> BaseBuySpinsWindow::Refuse() {
  // The flag is cleared before the offer is passed on, so the second window does not ask again.
  // Both offers share isBought, so a purchase made there counts for this one, and this window
  // closes either way.
  if (std::exchange(_offer.showConfirm, false)) co_await BuySpinsCancelWindow::ShowAsync(_offer);
  Close();
}

// Whoever leaves while the shop still asks would lose the quest with the spins on their way.
void BaseBuySpinsWindow::Cancel() {
  if (!IsBuying()) Run(Refuse());
}

bool BaseBuySpinsWindow::TryClose() {
  Cancel();
  return true;
}

}  // namespace events::journey
