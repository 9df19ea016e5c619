#include "LobbyTimeBonus.h"

#include "app/connection/NetworkProblemByResponse.h"
#include "app/features/FeatureManagersContainer.h"
#include "app/player/User.h"
#include "lobby/vip/IVipRoom.h"
#include "ui/FeaturePlace.h"
#include "ui/flights/ResourcesAnimationManager.h"
#include "ui/texts/Number.h"

namespace lobby {

REGISTER(LobbyTimeBonus)
static const ui::PartOfPlace inLobby("LobbyFeatures", "lobby/gift");

using app::ServiceProvider::featureManagersContainer;
using ui::ResourcesAnimationManager::PlayMoneyAnimation;

void LobbyTimeBonus::OnStart() {
  ShowWhetherItIsReady();
  _slotHourlyBonus = featureManagersContainer->Get<TimeBonusPresenter>();
  _connections += _slotHourlyBonus->OnError.Connect([this] {
    if (!_info && !_asking.IsRunning()) _asking = Run(AskAgain());
  });
  app::UserServices& user = *app::ServiceProvider::userServices;
  _connections += _slotHourlyBonus->OnStateChanged.Connect([this](const Info& info) { OnInfo(info); });
  _connections += user.OnUserInitialized.Connect([this](const auto&) { GetInfo(); });
  _connections += user.OnUserChanged.Connect([this](const auto&) { GetInfo(); });
  _slotHourlyBonus->GetState() ? OnInfo(_slotHourlyBonus->GetState()) : GetInfo();
}

void LobbyTimeBonus::GetInfo() {
  _info = nullptr;
  ShowWhetherItIsReady();
  _slotHourlyBonus->RequestConfig();
}

// The gift isn't lost to a player whom the server doesn't answer.
engine::Task<> LobbyTimeBonus::AskAgain() {
  co_await engine::Seconds(10);
  _asking = {};
  if (!_info) _slotHourlyBonus->RequestConfig();
}

void LobbyTimeBonus::OnInfo(const Info& info) {
  _info = info;
  ShowWhetherItIsReady();
  if (!info) return;
  coins->SetText(ui::Number(info->coins));
  coinsAligner->ForceAlign();
  x2BonusObject->SetActive(info->X2TimeLeft() > 0);
  timer->StartTimer(info->timeLeft, [this] { ShowWhetherItIsReady(); });
}

void LobbyTimeBonus::ShowWhetherItIsReady() {
  const bool isReady = _info && _info->TimeLeft() <= 0;
  collectButton->SetActive(isReady);
  notActiveButton->SetActive(!isReady);
  coinsAligner->Owner().SetActive(bool(_info));
}

// The coins are the player's once the server has booked them, whether or not the lobby is still there. After
// a failure only the server knows whether it has.
void LobbyTimeBonus::Collect() {
  if (!_info || _info->TimeLeft() > 0) return;
  const Info claimed = std::exchange(_info, nullptr);
  ShowWhetherItIsReady();
  const ui::ResourcesAnimationManager::Start from(Owner());
  const auto onClaim = [=](const Info&) {
    // After a slow answer a profile may have brought them before.
    PlayMoneyAnimation(from, claimed->coins, [] { app::ServiceProvider::userServices->RequestUserData(); });
    app::User::GetPromos("get_bonus", "");
    if (auto* const vipRoom = featureManagersContainer->Get<IVipRoom>()) vipRoom->RequestConfig();
  };
  const auto onError = engine::IfAlive(this, [=, this](const std::string& error) {
    app::NetworkProblemByResponse::LogError(error);
    GetInfo();
    app::ServiceProvider::userServices->RefreshUserData();
  });
  _slotHourlyBonus->Claim(onClaim, onError);
}

}  // namespace lobby
