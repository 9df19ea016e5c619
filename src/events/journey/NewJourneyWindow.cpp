/*
 * Announces a journey opened by a new level and takes the player to it. Fill shows the level's
 * data and starts Prepare, which fetches the event's state and preloads its bundle in the
 * background. Go, started by the button, makes sure that the state is known before it opens the
 * journey or tells that it is over.
 */
#include "NewJourneyWindow.h"

#include "JourneyEvent.h"
#include "app/slot_list/BundlePreloading.h"
#include "framework/texts/Locale.h"
#include "ui/texts/Number.h"
#include "ui/windows/MessageBox.h"

namespace events::journey {

using namespace engine;

static std::shared_ptr<const app::LevelUpData> LevelForTrial() {
  const auto level = std::make_shared<app::LevelUpData>();
  level->level = 7;
  level->reward = 3'500;
  level->availableBets = {100, 500};
  level->journeyData.emplace().reward = {{app::ResourceType::Coins, 35'000}};
  return level;
}
REGISTER_WINDOW(NewJourneyWindow, NewJourneyWindow::Show(LevelForTrial()))

void NewJourneyWindow::Fill(const std::shared_ptr<const app::LevelUpData>& level) {
  // Other kinds of reward aren't shown here; if there were several of coins, the last would stay
  // on the label.
  for (const auto& reward : level->journeyData->reward)
    if (reward.type == app::ResourceType::Coins) rewardLabel->SetText(ui::Number(reward.value));
  levelInfoView->ShowData(*level);
  busyIndicator->SetActive(false);
  Run(Prepare());
}

// The journey has only just begun. Its map comes while the player reads.
Task<> NewJourneyWindow::Prepare() {
  JourneyEvent& journey = TheEvent();
  // A state from before the new level can't know of this journey, so it is marked before the
  // refresh.
  journey.MarkAsOld();
  co_await journey.RefreshSoon();
  if (journey.Running()) app::BundlePreloading::Preload(journey.BundleName());
}

Task<> NewJourneyWindow::Go() {
  JourneyEvent& journey = TheEvent();
  busyIndicator->SetActive(true);
  const bool isKnown = co_await journey.CanOffer();
  busyIndicator->SetActive(false);
  // The window stays open, so the player can press again.
  if (!isKnown) co_return;
  if (journey.Running()) co_return journey.OpenWindow();
  using framework::Locale;
  ui::MessageBox::Tell(Locale::GetText("journey_over_title"), Locale::GetText("journey_over"));
  Close();
}

}  // namespace events::journey
