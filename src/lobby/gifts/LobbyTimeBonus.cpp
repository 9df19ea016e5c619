/*
 * Offers the hourly gift in the lobby and lets the player collect it. The presenter's states
 * arrive in OnInfo, which keeps them in _info and fills the coins and the timer;
 * ShowWhetherItIsReady derives both buttons from _info and the presenter. Collect empties _info,
 * passes the claim to ui::CollectReward and asks for the state anew if it fails.
 */
#include "LobbyTimeBonus.h"

#include "app/features/FeatureManagersContainer.h"
#include "app/player/User.h"
#include "ui/FeaturePlace.h"
#include "ui/rewards/CollectReward.h"
#include "ui/texts/Number.h"

namespace lobby {

REGISTER(LobbyTimeBonus)
static const ui::PartOfPlace inLobby("LobbyFeatures", "lobby/gift");

void LobbyTimeBonus::OnStart() {
  _slotHourlyBonus = &app::PresenterOf<TimeBonusPresenter>();
  app::UserServices& user = *app::ServiceProvider::userServices;
  _connections += _slotHourlyBonus->OnStateChanged.Connect([this](const Info& info) { OnInfo(info); });
  _connections += user.OnUserInitialized.Connect([this](const auto&) { GetInfo(); });
  _connections += user.OnUserChanged.Connect([this](const auto&) { GetInfo(); });
  _slotHourlyBonus->MarkAsOld();  // a new level has another gift
  OnInfo(_slotHourlyBonus->GetState());
  _slotHourlyBonus->RequestConfig();
}

void LobbyTimeBonus::GetInfo() {
  // Without _info IsReady is false, so a gift of the last player or level can't be collected while
  // the new one is on its way.
  _info = nullptr;
  ShowWhetherItIsReady();
  _slotHourlyBonus->RequestConfig();
}

void LobbyTimeBonus::OnInfo(const Info& info) {
  _info = info;
  ShowWhetherItIsReady();
  // An unknown bonus has just hidden the coins and the collect button, and the lines below would
  // dereference it.
  if (!info) return;
  coins->SetText(ui::Number(info->coins));
  coinsAligner->ForceAlign();
  x2BonusObject->SetActive(info->X2TimeLeft() > 0);
  if (info->TimeLeft() > 0) timer->StartTimer(info->timeLeft, [this] { ShowWhetherItIsReady(); });
}

bool LobbyTimeBonus::IsReady() const { return _info && _info->TimeLeft() <= 0 && !_slotHourlyBonus->IsOld(); }

void LobbyTimeBonus::ShowWhetherItIsReady() {
  collectButton->SetActive(IsReady());
  notActiveButton->SetActive(!IsReady());
  coinsAligner->Owner().SetActive(bool(_info));
}

// The coins are the player's once the server has booked them, whether or not the lobby is still there. After
// a failure only the server knows whether it has.
void LobbyTimeBonus::Collect() {
  if (!IsReady()) return;
  // Emptied before the request goes out, so a second press ends at IsReady above. The copy keeps
  // the amount for the answer.
  const Info claimed = std::exchange(_info, nullptr);
  ShowWhetherItIsReady();
  const auto claim = [claimed, bonus = _slotHourlyBonus](const auto& onSuccess, const auto& onError) {
    // The answer describes the next bonus, so the coins come from claimed. Nothing here captures
    // this, as the lobby may be gone by then; the end callback needs it and is guarded by IfAlive.
    const auto onClaim = [=](const Info&) {
      onSuccess({{app::ResourceType::Coins, claimed->coins}});
      app::User::GetPromos("get_bonus", "");
    };
    bonus->Claim(onClaim, onError);
  };
  const auto end = [this](bool isCollected) {
    if (!isCollected) GetInfo();
  };
  ui::CollectReward(Owner(), claim, engine::IfAlive(this, end));
}

}  // namespace lobby
