/*
 * Shows the chest's rewards, lets the player claim them once the last quest is done, and reports
 * when the chest's hint opens or closes.
 */
#include "JourneyRewardWindow.h"

#include "framework/analytics/GameAnalytics.h"

namespace events::journey {

REGISTER(JourneyChestHint)
REGISTER_EVENT_WINDOW(JourneyRewardWindow, "journey", JourneyRewardWindow::Open())

void JourneyChestHint::OnShow(bool show) {
  // Repeated calls with the same value aren't counted.
  if (std::exchange(_isShown, show) != show)
    framework::WindowActionAnalytics::TrackWindowAction("JourneyChestHint", show ? "open" : "close");
}

void JourneyRewardWindow::Update(const JourneyEventsConfig& now) {
  rewards->Show(now.reward);
  claimButton->SetActive(now.canClaim);
}

// The server's answer ends the journey while its rewards still fly.
void JourneyRewardWindow::ClaimReward() { Play(Claim()); }
engine::Task<> JourneyRewardWindow::Claim() {
  // If nothing was collected, the window stays open.
  if (co_await TheEvent().Collect(claimButton, Now().reward)) Close();
}

}  // namespace events::journey
