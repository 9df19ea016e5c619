/*
 * Registers the discount event and draws its cards in the window and in the bank's banner. The
 * window passes each card of the new state to its slot, which compares it with the card it had
 * before: one that was closed and now isn't gets an unlock animation, and others are drawn at
 * once. A press goes from the slot up to the window, which starts the purchase.
 */
#include "DiscountEventWindow.h"

#include <algorithm>

#include "app/shop/IPurchases.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/texts/Number.h"
#include "ui/windows/WindowManager.h"

namespace events::discount {

using notifications::EventReminders::Timing;

REGISTER(DiscountEventWindowSlot)
REGISTER(DiscountEventBankBanner)
REGISTER_EVENT_WINDOW(DiscountEventWindow, "discount", DiscountEventWindow::Open())

static const AddEvent<DiscountEvent> discount(12, {.configuration = "eventDiscount.configuration",
                                                   .bundle = "discountevent/",
                                                   .window = "Window",
                                                   .leftCorner = "Button",
                                                   .bankBanner = "BankBanner",
                                                   .smallBankBanner = "BotBankBanner",
                                                   .openWindow = DiscountEventWindow::Open,
                                                   .reminder = "risingdiscount_reminder",
                                                   .remindBefore = std::chrono::hours(2),
                                                   .reminderTiming = Timing::InTime});

void DiscountEventWindow::Update(const DiscountEventConfig& now) {
  for (size_t i = 0; i < slots.size(); ++i) {
    // Slots without a card are switched off: with 5 slots and 3 cards, those at 3 and 4.
    // Activating comes before Show, which animates just in a visible slot.
    slots[i]->Owner().SetActive(i < now.purchases.size());
    if (i < now.purchases.size()) slots[i]->Show(now.purchases[i]);
  }
  timer->StartTimer(now.endIn);
}

// The player sees a card open, whatever else is told meanwhile.
void DiscountEventWindowSlot::Show(const DiscountEventConfig::Card& card) {
  // Has to be worked out before the old card is overwritten. A slot that has shown nothing yet has
  // an empty status, which isn't closed, so its first card appears without an animation.
  const bool opens = _card.IsClosed() && !card.IsClosed() && Owner().IsActiveInHierarchy();
  _card = card;
  // While an unlock is running, the new card is stored but not drawn. Unlock ends with ShowCard,
  // which then draws the latest one.
  if (opens)
    _unlocking = Run(Unlock());
  else if (!_unlocking.IsRunning())
    ShowCard();
}

engine::Task<> DiscountEventWindowSlot::Unlock() {
  // Another window may lie on top when the card opens. The animation waits until this one is in
  // front.
  co_await engine::Until(
      [] { return ui::WindowManager::Current().IsWindowTop(ui::WindowType::DiscountEventWindow); });
  if (lockAnimator) lockAnimator->SetTrigger("Unlock");
  if (unlockSound) ui::AudioPlayer::PlayOneShot(unlockSound, ui::Channels::Fx);
  co_await engine::Seconds(unlockAnimLength);
  ShowCard();
}

void DiscountEventWindowSlot::ShowCard() {
  // The four objects exclude one another, since the status has one value at a time. A card being
  // bought shows its progress object and not the opened one.
  opened->SetActive(_card.CanBeBought());
  locked->SetActive(_card.IsClosed());
  boughtController->SetActive(_card.IsBought());
  purchaseInProgressController->SetActive(_card.IsBuying());
  priceLabel->SetText(app::IPurchases::Current().PriceOf(_card.productId));
  coinsLabel->SetText(ui::Number(_card.money));
  percLabel->SetText(ui::Decimal(_card.discount) + "%");
}

void DiscountEventWindowSlot::Buy() {
  // Looks at the stored status and not at what is drawn, so a press on a closed, bought or already
  // pending card does nothing.
  if (_card.CanBeBought()) Owner().FindAbove<DiscountEventWindow>()->BuyCard(_card.productId);
}

void DiscountEventBankBanner::Update(const DiscountEventConfig& now) {
  for (size_t i = 0; i < viewControllers.size(); ++i)
    viewControllers[i]->SetActive(i < now.purchases.size() && now.purchases[i].IsOpen());
  // The first open card sets the label, also while it is being bought. A discount of 25 on it
  // gives "+25%", and without an open card the label is empty.
  const auto open = std::ranges::find_if(now.purchases, &DiscountEventConfig::Card::IsOpen);
  percLabel->SetText(open == now.purchases.end() ? "" : "+" + ui::Decimal(open->discount) + "%");
}

}  // namespace events::discount
