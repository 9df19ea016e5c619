#include "ScratchCardEventViews.h"

#include "commerce/bank/EventInBank.h"
#include "framework/texts/Locale.h"
#include "framework/texts/LocaleExtension.h"
#include "ui/FeaturePlace.h"
#include "ui/PieceOfBundle.h"
#include "ui/texts/Number.h"

namespace events::scratch_card {

using namespace engine;

REGISTER(ScratchCardEventInfoHint)
REGISTER(ScratchCardEventCrystalView)
REGISTER(BankWindowSlotScratchCardEventCrystalController)
REGISTER(ThanksWindowScratchCardEventIconsProvider)
static const ui::PartOfPlace onCard("BankCard", "scratch-card/card"),
    inThanks("Thanks", "scratch-card/thanks");

SpinCollection ScratchCardEventInfoHint::Collected() const {
  const ScratchCardEventConfig& now = dynamic_cast<ScratchCardEvent&>(*_event).Now();
  return {now.hintInfoConfig.hasExp, now.hintInfoConfig.needExp, now.crystalsCount};
}

void ScratchCardEventInfoHint::Refresh() {
  CollectingHintPage::Refresh();
  if (!_event || !_event->Running()) return;
  const ScratchCardEventConfig& now = dynamic_cast<ScratchCardEvent&>(*_event).Now();
  crystalsLabel->SetText(ui::Number(now.crystalsCount));
  crystalsTailLabel->SetText("+" + std::to_string(now.hintInfoConfig.crystals));
  messageLabel->SetText(framework::LocaleExtension::GetText(framework::Locale::CurrentLocale(),
                                                            "scratch_fill_progress",
                                                            {{"0", int64_t(now.hintInfoConfig.crystals)}}));
  greenButton->SetActive(now.CanBuyCard());
  blueButton->SetActive(!now.CanBuyCard());
}

// Loads a look of the event for so many crystals.
static Task<Ref<SceneObject>> LoadCrystals(Ref<SceneObject> place, std::string look, int count) {
  const auto& event = app::PresenterOf<ScratchCardEvent>();
  if (count < 1 || !event.Running()) co_return nullptr;
  const auto piece = co_await ui::LoadPiece(place, event.PathOf(look));
  if (piece) piece->Get<ScratchCardEventCrystalView>()->countLabel->SetText("+" + std::to_string(count));
  co_return piece;
}

static Task<> ShowCrystals(Ref<SceneObject> place, int count) {
  co_await LoadCrystals(place, "BankCrystal", count);
}
void BankWindowSlotScratchCardEventCrystalController::UpdateData(const app::BankCard& card) {
  for (SceneObject* child : Owner().Children()) child->Destroy();
  Run(ShowCrystals(&Owner(), card.crystalNumber));
}

Task<Ref<SceneObject>> ThanksWindowScratchCardEventIconsProvider::AddIcon(
    std::shared_ptr<const app::BankCard> card, Ref<SceneObject> row) {
  if (card->crystalNumber > 0) app::PresenterOf<ScratchCardEvent>().RequestConfig();
  co_return co_await LoadCrystals(row, "ThanksWindowCrystal", card->crystalNumber);
}

// Gives the bank's cards the look of the event.
class ScratchCardEventBankWindowController : public commerce::BaseEventBankWindowController {
 public:
  DESCRIBE(ScratchCardEventBankWindowController, (BaseEventBankWindowController))

 protected:
  bool HasActiveEvent() const override { return app::PresenterOf<ScratchCardEvent>().Running(); }
  commerce::EventBankNames Names() const override {
    const std::string name = app::PresenterOf<ScratchCardEvent>().Now().name;
    return {.bundle = "events/scratchcardevent/" + LowerCase(name) + "_bank",
            .banner = {},
            .bottomBanner = {},
            .slotPrefabs = name + "SlotPrefabsCollection"};
  }
};
REGISTER(ScratchCardEventBankWindowController)
static const ui::PartOfPlace inBank("Bank", "scratch-card/bank");

}  // namespace events::scratch_card
