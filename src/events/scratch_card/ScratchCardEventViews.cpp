/*
 * Brings the event's crystals to places outside its own window: the hint page of a slot, the cards
 * of the bank and the window that thanks for a purchase. The hint page redraws its labels and
 * buttons from the event's current config and, once the experience has moved, sends a message
 * bubble to its tab, where it waits for the reels to rest. Bank and thanks window share one
 * loader, which yields nothing unless the event runs and there is at least one crystal.
 */
#include "ScratchCardEventViews.h"

#include <algorithm>

#include "engine/motion/Tween.h"
#include "events/kit/EventCardsInBank.h"
#include "events/kit/FeaturesInfoHint.h"
#include "slot_machine/machine/SlotMachineDriver.h"
#include "ui/FeaturePlace.h"
#include "ui/PieceOfBundle.h"
#include "ui/texts/Number.h"
#include "ui/texts/TextWith.h"

namespace events::scratch_card {

using namespace engine;

REGISTER(ScratchCardEventInfoHint)
REGISTER(ScratchCardEventCrystalView)
REGISTER(BankWindowSlotScratchCardEventCrystalController)
REGISTER(ThanksWindowScratchCardEventIconsProvider)
static const ui::PartOfPlace onCard("BankCard", "scratch-card/card"),
    onHuntCard("TreasureHuntCard", "scratch-card/card"), inThanks("Thanks", "scratch-card/thanks");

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
  const std::string message =
      ui::TextWith("scratch_fill_progress", {{"0", int64_t(now.hintInfoConfig.crystals)}});
  messageLabel->SetText(message);
  // The first value seen is only a mark to compare with. If the page starts at 40, further
  // refreshes at 40 stay silent, and one at 55 calls for the message.
  if (!_firstExp) _firstExp = now.hintInfoConfig.hasExp;
  if (*_firstExp != now.hintInfoConfig.hasExp) ShowMessageHint(message);
  greenButton->SetActive(now.CanBuyCard());
  blueButton->SetActive(!now.CanBuyCard());
}

// It would lie over the reels: it comes when they stand still, and goes when they turn.
static Task<> ShowBetweenSpins(Ref<SceneObject> bubble, double seconds) {
  const auto machine = bubble->Scene()->Find<slot_machine::SlotMachineDriver>();
  const auto isReady = [machine] { return !machine || machine->State() == app::SlotMachineState::Ready; };
  co_await Until(isReady);
  // The wait may outlast the bubble, so it is looked at again before use.
  if (!bubble) co_return;
  bubble->SetActive(true);
  const auto grow = [bubble](float part) {
    constexpr float ofTheTime = 0.06f;
    // The smallest of the three wins: at part 0.03 the scale is 0.5, from 0.06 to 0.94 it is 1,
    // and then it shrinks back to 0.
    bubble->transform.SetScale(std::min({1.f, part / ofTheTime, (1 - part) / ofTheTime}));
  };
  const Tween shown = Tween::Run(*bubble, seconds, grow);
  co_await Until([=] { return !shown.IsPlaying() || !isReady(); });
  // Turning reels end the wait early, while the tween would still go on scaling the hidden bubble.
  shown.Kill();
  if (bubble) bubble->SetActive(false);
}

// The page may be behind others; its tab is seen. Where that is still hidden, the next crystals bring the
// message.
void ScratchCardEventInfoHint::ShowMessageHint(const std::string& text) {
  SceneObject& bubble = *messageHint->Owner().Parent();
  const auto tab = bubble.FindAbove<FeaturesInfoHintArrowController>();
  // The exchange stands last, so the flag is set only once the tab can be seen; from then on this
  // page sends no further message.
  if (!tab || !tab->IsActiveAndEnabled() || std::exchange(_wasMessageShown, true)) return;
  messageHint->SetText(text);
  tab->Run(ShowBetweenSpins(&bubble, messageHintShowLength));
}

// Loads a look of the event for so many crystals.
static Task<Ref<SceneObject>> LoadCrystals(Ref<SceneObject> place, std::string look, int count) {
  const auto& event = TheEvent();
  if (count < 1 || !event.Running()) co_return nullptr;
  const auto piece = co_await ui::LoadPiece(place, event.PathOf(look));
  if (piece) piece->Get<ScratchCardEventCrystalView>()->countLabel->SetText("+" + std::to_string(count));
  co_return piece;
}

static Task<> ShowCrystals(Ref<SceneObject> place, int count) {
  co_await LoadCrystals(place, "BankCrystal", count);
}
void BankWindowSlotScratchCardEventCrystalController::UpdateData(const app::BankCard& card) {
  // What an earlier call has left goes first; a card without crystals then gets nothing in its
  // place.
  for (SceneObject* child : Owner().Children()) child->Destroy();
  Run(ShowCrystals(&Owner(), card.crystalNumber));
}

Task<Ref<SceneObject>> ThanksWindowScratchCardEventIconsProvider::AddIcon(
    std::shared_ptr<const app::BankCard> card, Ref<SceneObject> row) {
  // The purchase has changed the player's crystals, so the config is asked for anew, whether or
  // not the icon can be loaded.
  if (card->crystalNumber > 0) TheEvent().RequestConfig();
  co_return co_await LoadCrystals(row, "ThanksWindowCrystal", card->crystalNumber);
}

class ScratchCardEventBankWindowController : public EventCardsInBank {
 public:
  DESCRIBE(ScratchCardEventBankWindowController, (EventCardsInBank))

 protected:
  const TimedEvent& Event() const override { return TheEvent(); }
  std::string Look() const override { return "events/scratchcardevent/*_bank:*SlotPrefabsCollection"; }
};
REGISTER(ScratchCardEventBankWindowController)
static const ui::PartOfPlace inBank("Bank", "scratch-card/bank");

}  // namespace events::scratch_card
