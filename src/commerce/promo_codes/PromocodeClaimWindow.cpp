/*
 * Shows in the lobby what promo codes have given and claims it. The lobby controller opens the
 * window when the presenter has rewards that aren't old, both at its start and on later state
 * changes. Fill builds one view for each reward; Claim turns them into resource rewards and claims
 * them through the presenter. Trying to close the window claims too.
 */
#include "PromocodeClaimWindow.h"

#include "PromocodeWindow.h"
#include "app/rewards/IRewardsUI.h"
#include "app/services/ServiceProvider.h"
#include "framework/texts/StringUtils.h"
#include "ui/FeaturePlace.h"
#include "ui/rewards/CollectReward.h"
#include "ui/texts/Number.h"
#include "ui/texts/TextWith.h"

namespace commerce {

REGISTER(PromocodeClaimReward)
REGISTER(PromocodeLobbyController)
static const ui::PartOfPlace inLobby("LobbyEvents", "lobby/promo-codes");
REGISTER_WINDOW(PromocodeClaimWindow,
                PromocodeClaimWindow::Show({{.coins = 5000}, {.multiplier = 2, .seconds = 3600}}))

void PromocodeClaimReward::Show(const PromocodeReward& reward) {
  // The multiplier decides the picture: 2 for 3600 seconds shows the booster with its time, while
  // 0 with 5000 coins shows the coins.
  const bool isBooster = reward.multiplier > 0;
  coinsIcon->SetActive(!isBooster);
  boosterIcon->SetActive(isBooster);
  multiplierLabel->SetText("×" + std::to_string(reward.multiplier));
  const std::string time = framework::StringUtils::TimeToFormatStringPlural(
      reward.seconds, {"days", "hours", "minutes", "seconds"});
  const char* const boosterFor = app::ServiceProvider::ChooseForProject(
      "promocode_booster_time", "promocode_rocket_time", "promocode_booster_time");
  label->SetText(isBooster ? ui::TextWith(boosterFor, {{"time", time}}) : ui::Number(reward.coins));
}

void PromocodeClaimWindow::Fill(const PromocodeRewards& rewards) {
  _isBusy = false;
  // Views of an earlier filling leave both the scene and the list, or ForceAlign would still count
  // them.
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
  // A second tap, or a close while a claim is under way, does nothing here; Fill resets the flag.
  if (std::exchange(_isBusy, true)) return;
  ui::Rewards rewards;
  // 5000 coins become a Coins reward of 5000; a multiplier of 2 for 3600 seconds becomes X2Exp
  // with both numbers.
  for (const PromocodeReward& reward : Opened())
    rewards.push_back(reward.coins > 0 ? app::ResourcesBonusReward{app::ResourceType::Coins, reward.coins}
                                       : app::ResourcesBonusReward{app::ResourceType::X2Exp, reward.seconds,
                                                                   reward.multiplier});
  // Holds its own copy of the rewards, since the answer may come after Claim has returned.
  const auto claim = [rewards](const auto& onSuccess, const auto& onError) {
    PromocodePresenter::Current().ClaimReward([=] { onSuccess(rewards); }, onError);
  };
  ui::CollectReward(
      *claimButton, claim, [close = ClosesThis()](bool) { close(); }, app::IRewardsUI::waitsForNextVisit);
}

bool PromocodeClaimWindow::TryClose() {
  Claim();
  return true;
}

void PromocodeLobbyController::OnStart() {
  PromocodePresenter& codes = PromocodePresenter::Current();
  const auto show = [&codes](const PromocodePresenter::State& state) {
    if (codes.TakeWelcome()) PromocodeWelcomeWindow::Show();
    if (!codes.IsOld() && state && !state->rewards.empty()) PromocodeClaimWindow::Show(state->rewards);
  };
  _stateChange = codes.OnStateChanged.Connect(show);
  // Called once by hand for a state that was there before the lobby; the connection handles the
  // later ones.
  show(codes.GetState());
}

}  // namespace commerce
