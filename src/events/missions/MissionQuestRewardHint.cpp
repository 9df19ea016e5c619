#include "MissionQuestRewardHint.h"

#include "framework/texts/Locale.h"
#include "framework/texts/LocaleExtension.h"

namespace events {

REGISTER(MissionQuestRewardHint)

void MissionQuestRewardHint::ShowData(int64_t reward, bool singleReward) {
  if (moneyLabel)
    moneyLabel->SetText(
        framework::LocaleExtension::GetNumberToText(framework::Locale::CurrentLocale(), reward));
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
