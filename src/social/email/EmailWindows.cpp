/*
 * Records that the plain subscribe window was seen, and pays out the reward for a confirmed
 * address. In the reward window the button and closing both lead to CollectReward, which claims at
 * most once for each opening.
 */
#include "EmailWindows.h"

#include "app/player/ServerKeyValuePreferences.h"
#include "app/rewards/IRewardsUI.h"
#include "app/services/ServiceProvider.h"
#include "ui/rewards/CollectReward.h"

namespace social {

using namespace engine;
using app::ServiceProvider::serverKeyValueStorage;

REGISTER_WINDOW(EmailSubscribeWindow, EmailSubscribeWindow::Show())
REGISTER_WINDOW(EmailSubscribeTimedWindow, EmailSubscribeTimedWindow::Show())
REGISTER_WINDOW(EmailChangeWindow, EmailChangeWindow::Show())
REGISTER_WINDOW(EmailActivationReminderWindow, EmailActivationReminderWindow::Show())
REGISTER_WINDOW(EmailRewardWindow, EmailRewardWindow::Show())

void EmailSubscribeWindow::Fill(const ui::Nothing&) {
  serverKeyValueStorage->SetValue(WAS_WINDOW_OPTION, "true");
}

void EmailRewardWindow::Fill(const ui::Nothing&) {
  // CollectReward never clears the flag, so each opening has to.
  _isBusy = false;
  button->SetUsable(true);
  if (const auto* presenter = EmailPresenter::FindRunning())
    rewardView->ShowReward(presenter->GetState()->reward);
}

bool EmailRewardWindow::TryClose() {
  CollectReward();
  return true;
}

void EmailRewardWindow::CollectReward() {
  using enum app::ResourceType;
  // Set in the same step as it is read, so closing after a press doesn't claim again.
  if (std::exchange(_isBusy, true)) return;
  auto* presenter = EmailPresenter::FindRunning();
  if (!presenter || !presenter->GetState()->isConfirmed || !presenter->GetState()->reward) return Close();
  // Copied before the claim, because the presenter stores the reply's state before it calls back,
  // and that state has no reward once it is paid.
  ui::Rewards rewards{{Coins, presenter->GetState()->reward->money}};
  // A booster of 1800 seconds and type "x8" becomes {X2Exp, 1800, 8}.
  if (const auto& booster = presenter->GetState()->reward->exp)
    rewards.push_back({X2Exp, booster->seconds, booster->Multiplier()});
  button->SetUsable(false);
  const auto claim = [presenter, rewards](const auto& onSuccess, const auto& onError) {
    presenter->CollectReward([=](const EmailPresenter::State&) { onSuccess(rewards); }, onError);
  };
  ui::CollectReward(
      button->Owner(), claim, [close = ClosesThis()](bool) { close(); }, app::IRewardsUI::waitsForNextVisit);
}

}  // namespace social
