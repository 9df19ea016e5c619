/*
 * Shows the coins of a finished turn part by part, and keeps ShowResult waiting until its object
 * is inactive again. The button and OnDisable both take the coins out of _result and leave an
 * empty one, so whichever comes first lands them.
 */
#include "WOFXRewardView.h"

#include "app/accounts/ISocialNetworkManager.h"
#include "app/rewards/IRewardsUI.h"
#include "app/services/ServiceProvider.h"
#include "engine/World.h"
#include "ui/flights/ResourcesAnimationManager.h"
#include "ui/texts/ShortNumber.h"
#include "ui/texts/TextRunnerExtension.h"

namespace sibling {

using namespace engine;
using events::wheel_of_fortune::WOFResult;

REGISTER(WOFXRewardView)

Task<> WOFXRewardView::ShowResult(WOFResult result, std::vector<int64_t> coinsOfSectors) {
  // Must come before the move below, since it reads the spin from the result.
  const auto [main, payments, social] = CoinsOfArms(*result.spin, coinsOfSectors);
  _result = std::move(result);
  Owner().SetActive(true);
  mainSectorReward->SetText(ui::ShortNumber(main));
  purchaseBonus->SetText(ui::ShortNumber(payments));
  socialConnectBonus->SetText(ui::ShortNumber(social));
  socialPart->SetActive(social > 0 || app::ServiceProvider::socialNetworkManager->CanManuallyLogIn());
  parts->Reposition();
  ui::TextRunnerExtension::Animate(&ui::TextRunner::AttachTo(*this, totalReward), 0, _result.coins.count);
  co_await Until([this] { return !Owner().IsActive(); });
}

// However it went, the coins are the player's: with the next frame, for the scene may be on its way out.
void WOFXRewardView::OnDisable() {
  GetWorld().Post([coins = std::exchange(_result, {}).coins] { coins.Land(); });
}

void WOFXRewardView::OnButtonCollect() {
  const auto land = [coins = std::exchange(_result, {}).coins] {
    coins.Land();
    app::IRewardsUI::Current().Refresh(app::ResourceType::Coins);
  };
  ui::ResourcesAnimationManager::PlayAnimation(ui::ESlotResources::Money, collectButton->Owner(), land);
  // This leads to OnDisable, so _result has to be emptied by now, or the same coins would land
  // twice.
  Owner().SetActive(false);
}

}  // namespace sibling
