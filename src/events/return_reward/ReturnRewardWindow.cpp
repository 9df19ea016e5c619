#include "ReturnRewardWindow.h"

#include "app/connection/NetworkProblemByResponse.h"
#include "app/player/UserServices.h"
#include "app/rewards/IRewardsUI.h"
#include "app/slot/SlotGameStringUtils.h"
#include "ui/FeaturePlace.h"
#include "ui/flights/ResourcesAnimationManager.h"
#include "ui/texts/Number.h"

namespace events {

using namespace engine;
using app::NetworkProblemByResponse::LogError;
using app::ServiceProvider::serverConnection;

REGISTER(ReturnRewardLobbyController)
REGISTER_WINDOW(ReturnRewardWindow,
                ReturnRewardWindow::Show({{20'000, 3600}, [](const auto& tell) { tell(false); }}))
static const ui::PartOfPlace inLobby("Lobby", "lobby/return-reward");

void ReturnRewardWindow::Fill(const ReturnRewardWindowInfo& info) {
  _isBusy = false;
  collectButton->SetUsable(true);
  moneyLabel->SetText(ui::Number(info.reward.money));
  boosterLabel->SetText(app::SlotGameStringUtils::TimeToFormatString(info.reward.x4Exp));
}

bool ReturnRewardWindow::TryClose() {
  Collect();
  return true;
}

void ReturnRewardWindow::Collect() {
  if (std::exchange(_isBusy, true)) return;
  const std::function<void()> close = IfAlive(this, [this] { Close(); });
  const ui::ResourcesAnimationManager::Start from(collectButton->Owner());
  collectButton->SetUsable(false);
  Opened().collectReward([from, close, coins = Opened().reward.money](bool isCollected) {
    if (!isCollected) return close();
    ui::ResourcesAnimationManager::PlayMoneyAnimation(from, coins, [close] {
      app::ServiceProvider::userServices->RequestUserData();
      close();
    });
  });
}

static void Claim(const std::function<void(bool isCollected)>& onAnswer) {
  const auto onError = [onAnswer](const std::string& error) {
    app::IRewardsUI::ExplainFailure(error);
    onAnswer(false);
  };
  app::CommandReply::Tell(
      *serverConnection, "loginBonus.get", {}, [onAnswer] { onAnswer(true); }, onError);
}

void ReturnRewardLobbyController::OnStart() {
  const auto read = [](const framework::JsonObject& data) { return data.GetObject("reward"); };
  const std::function<void(framework::JsonObject)> show = [](const framework::JsonObject& reward) {
    if (reward) ReturnRewardWindow::Show({reward.ToObject<ReturnReward>(), Claim});
  };
  app::CommandReply::Ask(*serverConnection, "loginBonus.info", {}, read, show, LogError);
}

}  // namespace events
