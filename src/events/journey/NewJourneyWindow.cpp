#include "NewJourneyWindow.h"

#include "JourneyEvent.h"
#include "app/slot_list/BundlePreloading.h"
#include "ui/texts/Number.h"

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
  for (const auto& reward : level->journeyData->reward)
    if (reward.type == app::ResourceType::Coins) rewardLabel->SetText(ui::Number(reward.value));
  levelInfoView->ShowData(*level);
  _preparation = Run(Prepare());
}

// The journey has only just begun. Its map comes while the player reads.
Task<> NewJourneyWindow::Prepare() {
  JourneyEvent& journey = TheEvent();
  co_await journey.RefreshSoon();
  if (journey.Running()) app::BundlePreloading::Preload(journey.BundleName());
}

Task<> NewJourneyWindow::Go() {
  co_await _preparation;
  JourneyEvent& journey = TheEvent();
  if (journey.Running())
    journey.OpenWindow();
  else
    Close();
}

}  // namespace events::journey
