#include "PromocodeClaimWindow.h"

#include "PromocodeWindow.h"
#include "app/player/UserServices.h"
#include "app/rewards/IRewardsUI.h"
#include "framework/texts/StringUtils.h"
#include "ui/FeaturePlace.h"
#include "ui/flights/ResourcesAnimationManager.h"
#include "ui/texts/Number.h"

namespace commerce {

using ui::ResourcesAnimationManager::PlayAnimation;
using ui::ResourcesAnimationManager::PlayMoneyAnimation;

REGISTER(PromocodeClaimReward)
REGISTER(PromocodeLobbyController)
static const ui::PartOfPlace inLobby("LobbyEvents", "lobby/promo-codes");
REGISTER_WINDOW(PromocodeClaimWindow,
                PromocodeClaimWindow::Show({{.coins = 5000}, {.multiplier = 2, .seconds = 3600}}))

void PromocodeClaimReward::Show(const PromocodeReward& reward) {
  const bool isBooster = reward.multiplier > 0;
  coinsIcon->SetActive(!isBooster);
  boosterIcon->SetActive(isBooster);
  multiplierLabel->SetText("×" + std::to_string(reward.multiplier));
  label->SetText(isBooster ? framework::StringUtils::TimeToFormatStringPlural(
                                 reward.seconds, {"days", "hours", "minutes", "seconds"})
                           : ui::Number(reward.coins));
}

void PromocodeClaimWindow::Fill(const PromocodeRewards& rewards) {
  _isBusy = false;
  for (const auto& old : rewardsGrid->objects) old->Destroy();
  rewardsGrid->objects.clear();
  for (const PromocodeReward& reward : rewards) {
    PromocodeClaimReward& view = engine::SceneObject::Clone(*rewardPrefab, rewardsGrid->Owner());
    view.Owner().SetActive(true);
    view.Show(reward);
    rewardsGrid->objects.push_back(&view.Owner());
  }
  rewardsGrid->ForceAlign();
}

void PromocodeClaimWindow::Claim() {
  if (std::exchange(_isBusy, true)) return;
  const std::function<void()> close = engine::IfAlive(this, [this] { Close(); });
  const auto onClaim = [close, rewards = Opened(),
                        from = ui::ResourcesAnimationManager::Start(*claimButton)] {
    const auto update = [] { app::ServiceProvider::userServices->RequestUserData(); };
    for (const PromocodeReward& reward : rewards) {
      if (reward.coins > 0)
        PlayMoneyAnimation(from, reward.coins, update);
      else
        PlayAnimation(ui::ESlotResources::X2, from, update);
    }
    close();
  };
  PromocodePresenter::Current().ClaimReward(onClaim, [close](const std::string& error) {
    framework::Log::Error(error);
    close();
    app::ServiceProvider::userServices->RefreshUserData();  // only the answer may have been lost
    app::IRewardsUI::Current().ShowMessage(app::CommandReply::Explain(error));
  });
}

bool PromocodeClaimWindow::TryClose() {
  Claim();
  return true;
}

void PromocodeLobbyController::OnStart() {
  PromocodePresenter& codes = PromocodePresenter::Current();
  const auto show = [&codes](const PromocodePresenter::State& state) {
    if (codes.TakeWelcome()) PromocodeWelcomeWindow::Show();
    if (state && !state->rewards.empty()) PromocodeClaimWindow::Show(state->rewards);
  };
  _stateChange = codes.OnStateChanged.Connect(show);
  show(codes.GetState());
}

}  // namespace commerce
