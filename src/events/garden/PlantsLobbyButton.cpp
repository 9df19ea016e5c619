/*
 * Shows the garden's state in the lobby: boxes and their timer change with the config, the store's
 * coins with the frame.
 */
#include "PlantsLobbyButton.h"

namespace events::garden {

REGISTER(PlantsLobbyButton)

void PlantsLobbyButton::Update(const PlantsConfig& now) {
  chestsCountRoot->SetActive(now.CountBoxes() > 0);
  chestsCountLabel->SetText(std::to_string(now.CountBoxes()));
  if (now.nextBox.Left() > 0)
    nextBox->StartTimer(now.nextBox, [] { TheEvent().RequestConfig(); });
  else
    nextBox->DisableTimer();
}

// Coins come all the time.
void PlantsLobbyButton::OnUpdate() {
  if (!TheEvent().Running()) return;
  const int64_t coins = TheEvent().CurrentReward(), most = TheEvent().Now().maxReward;
  // A store without room shows an empty bar, which also avoids dividing by zero.
  progressBar->SetValue(most > 0 ? std::min(float(coins) / float(most), 1.f) : 0);
  coinsReadyController->SetActive(coins >= most);
}

}  // namespace events::garden
