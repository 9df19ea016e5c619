#include "TreasureHuntInfoHint.h"

#include "commerce/bank/BankWindow.h"
#include "commerce/bank/EventInBank.h"
#include "events/inventory/InventoryPresenter.h"
#include "framework/texts/Locale.h"
#include "framework/texts/LocaleExtension.h"
#include "ui/FeaturePlace.h"

namespace events::treasure_hunt {

using namespace engine;
using framework::Locale;
using framework::LocaleExtension::GetNumberToTextWithLetters;

REGISTER(TreasureHuntInfoHint)

const TreasureHuntEventConfig& TreasureHuntInfoHint::Now() const {
  return dynamic_cast<TreasureHuntPresenter&>(*_event).Now();
}

void TreasureHuntInfoHint::Show(TimedEvent& event) {
  CollectingHintPage::Show(event);
  if (itemView->itemId != Now().mainCurrencyId) itemView->AssignItem(Now().mainCurrencyId);
}

SpinCollection TreasureHuntInfoHint::Collected() const {
  return {Now().exp.hasExp, Now().exp.needExp, Now().exp.items};
}

void TreasureHuntInfoHint::Refresh() {
  EventHintPage::Refresh();
  if (!_event || !_event->Running() || !IsActiveAndEnabled()) return;
  const TreasureHuntFastFortuneData& fortune = Now().fastFortune;
  fastFortune->SetActive(fortune.CanBeWon());
  messageLabel->SetText(fastFortune->IsActive() ? "" : Message());
  if (!fastFortune->IsActive()) return;
  fastFortuneTimer->StartTimer(fortune.endIn, IfAlive(this, [this] { Refresh(); }));
  fastFortuneLabel->SetText(GetNumberToTextWithLetters(Locale::CurrentLocale(), fortune.coins));
}

std::string TreasureHuntInfoHint::Message() const {
  const auto* const item = app::PresenterOf<inventory::InventoryPresenter>().FindItem(Now().mainCurrencyId);
  return framework::LocaleExtension::GetText(Locale::CurrentLocale(), "lucky_hint_fill_progress",
                                             {{"item", item ? item->name : ""}});
}

// Gives the bank's cards the look of the hunt: they bring spades and lanterns, too.
class TreasureHuntWindowController : public commerce::BaseEventBankWindowController {
 public:
  DESCRIBE(TreasureHuntWindowController, (BaseEventBankWindowController))

 protected:
  bool HasActiveEvent() const override { return app::PresenterOf<TreasureHuntPresenter>().Running(); }
  commerce::EventBankNames Names() const override {
    const std::string name = app::PresenterOf<TreasureHuntPresenter>().Now().name;
    return {.bundle = "custom_bank/" + LowerCase(name),
            .banner = {},
            .bottomBanner = {},
            .slotPrefabs = name + "SlotPrefabsCollection"};
  }
};
REGISTER(TreasureHuntWindowController)
static const ui::PartOfPlace inBank("Bank", "treasure-hunt/bank");

}  // namespace events::treasure_hunt
