/*
 * Asks for the operators' gift once the user is initialized and the lobby's tutorial is over,
 * shows it, and plays the payout when the player presses the button. OnBonus leads to Claim, which
 * has to hear from the server first; InformUserAboutReward skips that step, as its gift is booked
 * already. Both ways end in CompleteReward.
 */
#include "AdminBonusController.h"

#include <algorithm>

#include "AdminBonusCommands.h"
#include "IRewardsUI.h"
#include "app/player/User.h"
#include "app/services/ISlotGameInterface.h"
#include "framework/log/Log.h"

namespace app {

REGISTER(AdminBonusController)

engine::Task<> AdminBonusController::Begin() {
  co_await User::WaitForInitialization();
  co_await engine::Until(
      [this] { return !lobbyPromoController || lobbyPromoController->IsTutorialComplete(); });
  UserServices& user = *ServiceProvider::userServices;
  // Connected before the check for spins, so a player who has none yet is still asked for when one
  // of these events fires.
  _connections += user.OnUserInitialized.Connect([this](const SlotUserProfile&) { GetAdminBonus(); });
  _connections += user.OnUserChanged.Connect([this](const SlotUserProfile&) { GetAdminBonus(); });
  if (user.HasSpun())
    GetAdminBonus();
  else
    _inProgress = false;  // who has never played gets none
}

void AdminBonusController::GetAdminBonus() {
  // Stays set until OnBonus or the error callback clears it, so both ends of the request must do
  // so.
  _inProgress = true;
  GetAdminBonusConfigurationCommand(*ServiceProvider::serverConnection)
      .GetAdminBonusConfiguration(engine::IfAlive(this, &AdminBonusController::OnBonus),
                                  engine::IfAlive(this, [this](const std::string& error) {
                                    _inProgress = false;
                                    framework::Log::Error(error);
                                  }));
}

// --- Once the player has taken it

static void CompleteReward(const ResourcesBonus& bonus, const std::function<void()>& showMoney,
                           const engine::Vector3& button) {
  struct Way {
    ResourceType type;
    bool flies;
    ResourceType refreshed;
  };
  using enum ResourceType;
  // The order of this table is the order on screen, whatever order GetRewards gives. A reward
  // whose type isn't listed here is not shown.
  static constexpr Way ways[] = {{Coins, true, Coins},          {CollectionPacks, true, CollectionPacks},
                                 {WOFUp, true, WOFUp},          {X2Exp, false, X2Exp},
                                 {VipStatus, false, VipStatus}, {Plant, true, Plant}};
  auto rewards = ResourcesBonusReward::GetRewards(bonus);
  if (bonus.plants > 0) rewards.push_back({Plant, bonus.plants});
  for (const auto& [type, flies, refreshed] : ways) {
    const auto reward = std::ranges::find(rewards, type, &ResourcesBonusReward::type);
    if (reward == rewards.end()) continue;
    // Captured by copy, showMoney too, since a flight may land after this function has returned.
    const auto arrive = [=] {
      if (type == Coins) showMoney();
      IRewardsUI::Current().Refresh(refreshed);
    };
    if (flies)
      IRewardsUI::Current().Fly(*reward, button, arrive);
    else
      arrive();
  }
}

// The lobby may be gone when the answer comes.
static void Claim(const Bonus::Link& bonus, const engine::Vector3& button) {
  // ExpectMoney is called only after the server has agreed to the claim, so a failed one leaves
  // the coins as they are.
  ServiceProvider::slotGameInterface->Get<IClaimAdminBonus>().ClaimAdminBonus(
      [=] { CompleteReward(*bonus, ServiceProvider::userServices->ExpectMoney(bonus->money), button); },
      [](const std::string& error) { IRewardsUI::ExplainFailure(error, IRewardsUI::waitsForNextVisit); });
}

void AdminBonusController::OnBonus(const Bonus::Link& bonus) {
  // Cleared before the checks, so that no gift, or one that mustn't open its window, also ends the
  // wait.
  _inProgress = false;
  if (!bonus || !bonus->canAutoShowWindow) return;
  IRewardsUI::Current().ShowBonus(bonus, [bonus](const engine::Vector3& button) { Claim(bonus, button); });
}

// The reward must not be null. ExpectMoney is called before the window opens and not at the
// button: the server has booked the coins already, and new user data may arrive while the player
// still looks at the gift.
void AdminBonusController::InformUserAboutReward(Bonus::Link reward) {
  IRewardsUI::Current().ShowBonus(
      reward, [reward, showMoney = ServiceProvider::userServices->ExpectMoney(reward->money)](
                  const engine::Vector3& button) { CompleteReward(*reward, showMoney, button); });
}

}  // namespace app
