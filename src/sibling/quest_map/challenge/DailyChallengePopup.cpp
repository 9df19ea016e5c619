/*
 * Shows cards in a slot that tell of finished daily challenge tasks, one at a time. ShowChallenge
 * passes the data to the scene's manager, which queues it and lets ShowAll feed a single popup
 * from the queue. TellOfLastSpin waits after a quest's last spin until the cards are gone, the
 * player taps or the time is up.
 */
#include "DailyChallengePopup.h"

#include "engine/UntilOrAfter.h"
#include "engine/touch/Touches.h"
#include "events/quests/AfterQuest.h"
#include "lobby/hud/IDisplayFeatures.h"
#include "ui/FeaturePlace.h"
#include "ui/hints/HintsManager.h"
#include "ui/texts/Number.h"

namespace sibling::quest_map {

using namespace engine;

REGISTER(DailyChallengePopup)
REGISTER(DailyChallengePopupManager)
static const ui::PartOfPlace inSlot("Slot", "challenge/slot");

static const struct : lobby::IDisplayFeatures {
  void ShowChallenge(ui::PopupManager& display, const app::DailyChallengePopupData& data) const override {
    const auto popups = display.Owner().Scene()->Find<DailyChallengePopupManager>();
    if (popups) popups->OnDaillyChallengeComplete(data);
  }
} display;

// It may have waited for its turn while the player took the reward elsewhere.
void DailyChallengePopup::ShowHint() {
  const auto& challenge = DailyChallengeWindow::TheEvent();
  const bool canCollect = _data.canCollect && challenge.Running() && challenge.Now().CanCollect();
  icon->ShowNamed(_data.icon);
  descriptionLabel->SetText(_data.description);
  progress->ShowProgress(_data.tasksComplete);
  coinsLabel->SetText(ui::Number(_data.coinsReward));
  upgradesLabel->SetText(std::to_string(_data.upgradesReward));
  collectButton->SetActive(canCollect);
  explanation->SetActive(!canCollect);
  // Zero means that the usual duration hasn't been kept yet. It has to be saved before the next
  // line overwrites popupShowDuration, or one card with a reward would pass its longer time on to
  // the cards after it.
  if (_usualDuration == 0) _usualDuration = popupShowDuration;
  popupShowDuration = canCollect ? completeQuestPopupShowDuration : _usualDuration;
  PlayHint();
}

void DailyChallengePopup::CollectReward() {
  DailyChallengeWindow::TheEvent().CollectFrom(collectButton);
  Stop();
}

void DailyChallengePopupManager::OnDaillyChallengeComplete(const app::DailyChallengePopupData& data) {
  _waiting.push_back(data);
  // A loop that already runs finds the new entry by itself, since it tests the queue after each
  // card.
  if (!_showing.IsRunning()) _showing = Run(ShowAll());
}

Task<> DailyChallengePopupManager::ShowAll() {
  while (!_waiting.empty()) {
    popup->SetData(_waiting.front());
    _waiting.pop_front();
    popup->Show();
    // The cards share one popup, so the next data may be set only when this card is neither in
    // progress nor still with the hints manager.
    co_await Until([this] { return !popup->InProgress() && !ui::HintsManager::Current().Has(popup); });
  }
}

// The spin that ends a quest may finish tasks, too. The player reads of them before leaving the slot; a tap
// leads on at once.
static Task<bool> TellOfLastSpin(events::quests::AfterQuest::Machine machine) {
  // Together these hold the player up for at most 5 + 10 + 0.5 = 15.5 seconds.
  constexpr double patience = 5, patienceWithCards = 10, timeForButton = 0.5;
  const auto& challenge = DailyChallengeWindow::TheEvent();
  co_await UntilOrAfter(patience, [&challenge] { return !challenge.HasNews(); });
  const auto popups = machine->Owner().Scene()->Find<DailyChallengePopupManager>();
  bool isTapped = false;
  const Connection taps = Touches::AnyPress().Connect([&isTapped] { isTapped = true; });
  // If the scene has no manager, there are no cards to wait for and this ends at once.
  co_await UntilOrAfter(patienceWithCards, [&] { return isTapped || !popups || !popups->IsShowing(); });
  if (isTapped) co_await Seconds(timeForButton);  // of the card itself
  co_return false;
}
static const events::quests::AfterQuest lastSpin(events::quests::AfterQuest::last - 2, TellOfLastSpin);

}  // namespace sibling::quest_map
