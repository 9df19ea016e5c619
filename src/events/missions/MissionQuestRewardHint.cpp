#include "MissionQuestRewardHint.h"

#include "ui/texts/Number.h"

namespace events {

REGISTER(MissionQuestRewardHint)

void MissionQuestRewardHint::ShowData(int64_t reward, bool singleReward) {
  if (moneyLabel) moneyLabel->SetText(ui::Number(reward));
  if (oneRewardView) oneRewardView->SetActive(singleReward);
  if (severalRewardsView) severalRewardsView->SetActive(!singleReward);
  Owner().SetActive(true);
  _hiding.Stop();
  _hiding = Run(HideLater());
}

engine::Task<> MissionQuestRewardHint::HideLater() {
  co_await engine::Seconds(showDuration);
  Owner().SetActive(false);
}

}  // namespace events
