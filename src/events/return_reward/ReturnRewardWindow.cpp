/*
 * Greets a returning player with a reward. When its component starts, the lobby controller asks
 * the server whether there is one, and if so opens the window with the amounts and a claim to
 * match. Pressing the button and closing the window both end in Collect, which claims once and
 * then closes.
 */
#include "ReturnRewardWindow.h"

#include "app/connection/NetworkProblemByResponse.h"
#include "app/rewards/IRewardsUI.h"
#include "app/services/ServiceProvider.h"
#include "app/slot/SlotGameStringUtils.h"
#include "ui/FeaturePlace.h"
#include "ui/texts/Number.h"

namespace events::return_reward {

using namespace engine;
using app::NetworkProblemByResponse::LogError;
using app::ServiceProvider::serverConnection;

REGISTER(ReturnRewardLobbyController)
REGISTER_WINDOW(ReturnRewardWindow,
                ReturnRewardWindow::Show({{20'000, 3600},
                                          [](const auto& onSuccess, const auto&) { onSuccess({}); }}))
static const ui::PartOfPlace inLobby("Lobby", "lobby/return-reward");

void ReturnRewardWindow::Fill(const ReturnRewardWindowInfo& info) {
  // Undoes what Collect has set, or a window that is filled again could not be collected.
  _isBusy = false;
  collectButton->SetUsable(true);
  moneyLabel->SetText(ui::Number(info.reward.money));
  boosterLabel->SetText(app::SlotGameStringUtils::TimeToFormatString(info.reward.x4Exp));
}

bool ReturnRewardWindow::TryClose() {
  // Closing collects as well, so the player doesn't lose the reward by dismissing the window.
  Collect();
  return true;
}

void ReturnRewardWindow::Collect() {
  if (std::exchange(_isBusy, true)) return;
  collectButton->SetUsable(false);
  // The window closes whatever the result handed to the callback.
  ui::CollectReward(
      collectButton->Owner(), Opened().claim, [close = ClosesThis()](bool) { close(); },
      app::IRewardsUI::waitsForNextVisit);
}

// Claims it for a player who is shown this much.
static ui::Claim ClaimOf(const ReturnReward& reward) {
  using enum app::ResourceType;
  // The reward is captured by value, as the claim runs long after ClaimOf has returned. The
  // amounts reported are those promised, not read from the reply; the booster goes as X2Exp with a
  // factor of 4.
  return [reward](const auto& onSuccess, const auto& onError) {
    const auto onClaim = [=] { onSuccess({{Coins, reward.money}, {X2Exp, reward.x4Exp, 4}}); };
    app::CommandReply::Tell(*serverConnection, app::Change("loginBonus.get"), {}, onClaim, onError);
  };
}

void ReturnRewardLobbyController::OnStart() {
  const auto read = [](const framework::JsonObject& data) { return data.GetObject("reward"); };
  const std::function<void(framework::JsonObject)> show = [](const framework::JsonObject& reward) {
    if (!reward) return;
    const auto promised = reward.ToObject<ReturnReward>();
    ReturnRewardWindow::Show({promised, ClaimOf(promised)});
  };
  app::CommandReply::Ask(*serverConnection, "loginBonus.info", {}, read, show, LogError);
}

}  // namespace events::return_reward
