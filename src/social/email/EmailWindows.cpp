#include "EmailWindows.h"

#include "app/player/ServerKeyValuePreferences.h"
#include "app/player/UserServices.h"
#include "app/rewards/IRewardsUI.h"
#include "app/services/ServiceProvider.h"
#include "ui/flights/ResourcesAnimationManager.h"

namespace social {

using namespace engine;
namespace ResourcesAnimationManager = ui::ResourcesAnimationManager;
using app::ServiceProvider::serverKeyValueStorage;
using app::ServiceProvider::userServices;

REGISTER_WINDOW(EmailSubscribeWindow, EmailSubscribeWindow::Show())
REGISTER_WINDOW(EmailSubscribeTimedWindow, EmailSubscribeTimedWindow::Show())
REGISTER_WINDOW(EmailChangeWindow, EmailChangeWindow::Show())
REGISTER_WINDOW(EmailActivationReminderWindow, EmailActivationReminderWindow::Show())
REGISTER_WINDOW(EmailRewardWindow, EmailRewardWindow::Show())

void EmailSubscribeWindow::Fill(const ui::Nothing&) {
  serverKeyValueStorage->SetValue(WAS_WINDOW_OPTION, "true");
}

void EmailRewardWindow::Fill(const ui::Nothing&) {
  _isBusy = false;
  button->SetUsable(true);
  if (const auto* presenter = EmailPresenter::FindRunning())
    rewardView->ShowReward(presenter->GetState()->reward);
}

bool EmailRewardWindow::TryClose() {
  CollectReward();
  return true;
}

// The server has booked the coins once it answers, whether or not this window is still there.
void EmailRewardWindow::CollectReward() {
  if (std::exchange(_isBusy, true)) return;
  auto* presenter = EmailPresenter::FindRunning();
  if (!presenter || !presenter->GetState()->isConfirmed || !presenter->GetState()->reward) return Close();
  const EmailReward reward = *presenter->GetState()->reward;
  const std::function<void()> close = IfAlive(this, [this] { Close(); });
  const ResourcesAnimationManager::Start from(button->Owner());
  button->SetUsable(false);
  const auto onSuccess = [=](const EmailPresenter::State&) {
    if (reward.exp) ResourcesAnimationManager::PlayAnimation(ui::ESlotResources::X2, from);
    ResourcesAnimationManager::PlayMoneyAnimation(from, reward.money, [close] {
      userServices->RequestUserData();
      close();
    });
  };
  const auto onError = [close](const std::string& error) {
    app::IRewardsUI::ExplainFailure(error);
    close();
  };
  presenter->CollectReward(onSuccess, onError);
}

}  // namespace social
