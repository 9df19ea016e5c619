/*
 * Fills the hunt's page from the presenter's present state. Refresh() runs again when the
 * inventory changes or the hurry's timer ends, and chooses the button and either the countdown or
 * the message. A small controller at the end hands the same event to the bank's cards.
 */
#include "TreasureHuntInfoHint.h"

#include "commerce/bank/BankWindow.h"
#include "events/inventory/InventoryPresenter.h"
#include "events/kit/EventCardsInBank.h"
#include "ui/FeaturePlace.h"
#include "ui/texts/ShortNumber.h"
#include "ui/texts/TextWith.h"

namespace events::treasure_hunt {

using namespace engine;
using inventory::InventoryPresenter;

REGISTER(TreasureHuntInfoHint)

const TreasureHuntEventConfig& TreasureHuntInfoHint::Now() const {
  // The cast is to a reference, so an event with another presenter throws instead of giving null.
  return dynamic_cast<TreasureHuntPresenter&>(*_event).Now();
}

void TreasureHuntInfoHint::Show(TimedEvent& event) {
  CollectingHintPage::Show(event);
  if (itemView->itemId != Now().mainCurrencyId) itemView->AssignItem(Now().mainCurrencyId);
  _items = InventoryPresenter::Current().OnItemChanged.Connect([this](const auto&) { Refresh(); });
}

SpinCollection TreasureHuntInfoHint::Collected() const {
  return {Now().exp.hasExp, Now().exp.needExp, Now().exp.items};
}

void TreasureHuntInfoHint::Refresh() {
  EventHintPage::Refresh();
  // The inventory's signal can arrive while the page is hidden or the event is over, so this is
  // checked before Now() is read.
  if (!_event || !_event->Running() || !IsActiveAndEnabled()) return;
  const bool canDig = InventoryPresenter::Current().AmountOf(Now().mainCurrencyId) > 0;
  greenButton->SetActive(canDig);
  blueButton->SetActive(!canDig);
  const TreasureHuntFastFortuneData& fortune = Now().fastFortune;
  fastFortune->SetActive(fortune.CanBeWon());
  messageLabel->SetText(fastFortune->IsActive() ? "" : Message());
  if (!fastFortune->IsActive()) return;
  // When the time is up, Refresh() runs once more, finds that CanBeWon() is false and brings the
  // message back.
  fastFortuneTimer->StartTimer(fortune.endIn, IfAlive(this, [this] { Refresh(); }));
  fastFortuneLabel->SetText(ui::ShortNumber(fortune.coins));
}

std::string TreasureHuntInfoHint::Message() const {
  const auto* const item = InventoryPresenter::Current().FindItem(Now().mainCurrencyId);
  return ui::TextWith("lucky_hint_fill_progress", {{"item", item ? item->name : ""}});
}

class TreasureHuntWindowController : public EventCardsInBank {
 public:
  DESCRIBE(TreasureHuntWindowController, (EventCardsInBank))

 protected:
  const TimedEvent& Event() const override { return TheEvent(); }
  std::string Look() const override { return "custom_bank/*:*SlotPrefabsCollection"; }
};
REGISTER(TreasureHuntWindowController)
static const ui::PartOfPlace inBank("Bank", "treasure-hunt/bank");

}  // namespace events::treasure_hunt
