/*
 * Shows what a spin has won, arm by arm, and makes sure that its booked coins land in the balance.
 * Fill() sets the sums and listens for changes of the user and the wheel. Coins land at the end of
 * the flight that Collect() starts, or in OnClosed() if the window goes without it; _isTaking
 * tells the two apart.
 */
#include "WOFRewardView.h"

#include "app/player/UserServices.h"
#include "app/rewards/IRewardsUI.h"
#include "events/kit/EventWindow.h"
#include "ui/dialogs/ConnectSocNetworkWindow.h"
#include "ui/flights/ResourcesAnimationManager.h"
#include "ui/texts/Number.h"
#include "ui/texts/ShortNumber.h"
#include "ui/texts/TextRunnerExtension.h"
#include "ui/windows/WindowService.h"

namespace events::wheel_of_fortune {

using namespace engine;
using app::ServiceProvider::userServices;

// The payers' arm comes first, at place 2 with 5000 coins, then the main one at place 7 with 2500:
// 7500 * 1.5 = 11250.
static const WOFMakeSpinResult trial{
    .activeSectors = {1}, .sectors = {2, 7}, .totalReward = 11'250, .multiplier = 1.5f};
REGISTER_EVENT_WINDOW(WOFRewardView, "wheel",
                      WOFRewardView::Show({{.spin = std::make_shared<IWOFMakeSpinResult>(trial)},
                                           {0, 0, 5000, 0, 0, 0, 0, 2500}}))

void WOFRewardView::Fill(const WOFResultWindowInfo& info) {
  _isTaking = false;
  collectButton->SetUsable(true);
  const std::array<int, 3> coins = CoinsOfArms(*info.result.spin, info.coinsOfSectors);
  // The labels must be in the order of CoinsOfArms(), and at() throws if there are fewer than
  // three.
  for (size_t i = 0; i < coins.size(); ++i) rewardDescriptionLabels.at(i)->SetText(ui::ShortNumber(coins[i]));
  rewardDescriptionMultLabel->SetText("x" + ui::Decimal(info.result.spin->multiplier));
  ui::TextRunnerExtension::Animate(&ui::TextRunner::AttachTo(*this, totalRewardLabel), 0,
                                   info.result.spin->totalReward);
  // Closes without Collect(), so landing the coins falls to OnClosed().
  const auto leave = [this](const app::SlotUserProfile&) { CloseAtOnce(); };
  _connections += userServices->OnUserChanged.Connect(leave);
  _connections += userServices->OnUserInitialized.Connect(leave);
  _connections += TheEvent().OnChange.Connect([this] { ShowLocks(); });
  ShowLocks();
}

void WOFRewardView::ShowLocks() {
  const auto& wheel = TheEvent();
  // Reads the wheel's present state and not that of the spin, so a button disappears once its arm
  // is unlocked. Without a running wheel neither is offered.
  const auto isLocked = [&](Arm arm) { return wheel.Running() && !IsActive(wheel.Now().activeSectors, arm); };
  unlockBankBtn->SetActive(isLocked(Arm::Payments));
  unlockSocBtn->SetActive(isLocked(Arm::Social));
}

void WOFRewardView::Collect() {
  // A second tap does nothing, or the coins would fly twice.
  if (std::exchange(_isTaking, true)) return;
  collectButton->SetUsable(false);
  // Holds its own copy of the coins and nothing of the window, which closes while they fly.
  const auto land = [coins = Opened().result.coins] {
    coins.Land();
    userServices->RequestUserData();
    app::IRewardsUI::Current().Refresh(app::ResourceType::Coins);
  };
  ui::ResourcesAnimationManager::PlayAnimation(ui::ESlotResources::Money, collectButton->Owner(), land);
  Close();
}

// However it went, the coins are the player's.
void WOFRewardView::OnClosed() {
  _connections.Clear();
  if (!_isTaking) Opened().result.coins.Land();
}

void WOFRewardView::OpenBank() { ui::WindowService::ShowBank("bank.wheel_of_fortune"); }
void WOFRewardView::ConnectToSoc() { Run(ui::ConnectSocNetworkWindow::ShowAsync()); }

}  // namespace events::wheel_of_fortune
