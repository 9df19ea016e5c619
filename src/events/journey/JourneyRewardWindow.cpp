#include "JourneyRewardWindow.h"

namespace events::journey {

REGISTER_EVENT_WINDOW(JourneyRewardWindow, "journey", JourneyRewardWindow::Open())

void JourneyRewardWindow::Update(const JourneyEventsConfig& now) {
  if (_isClaiming) return;
  rewards->Show(now.reward);
  claimButton->SetActive(now.canClaim);
}

// The server's answer ends the journey while its rewards still fly.
void JourneyRewardWindow::OnEventOver() {
  if (!_isClaiming) Close();
}

engine::Task<> JourneyRewardWindow::Claim() {
  if (std::exchange(_isClaiming, true)) co_return;
  const bool isClaimed = co_await TheEvent().Collect(claimButton, Now().reward);
  _isClaiming = false;
  if (isClaimed || !TheEvent().Running()) Close();
}

}  // namespace events::journey
