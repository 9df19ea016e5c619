/*
 * Shows the reward for joining and sends the join command when the button is clicked. On success
 * it opens the community's page, shows the thanks with the coins, has the controller note the
 * joining and ask for a new configuration, and closes. On failure the window stays open and the
 * button works again.
 */
#include "CommunityJoinWindow.h"

#include "app/connection/NetworkProblemByResponse.h"
#include "app/features/FeatureManagersContainer.h"
#include "app/player/UserServices.h"
#include "app/rewards/IRewardsUI.h"
#include "app/services/ISlotGameInterface.h"
#include "app/services/SettingsPrefab.h"
#include "framework/device/Launchers.h"
#include "ui/dialogs/ThanksWindow.h"
#include "ui/texts/Number.h"

namespace ui {

using namespace engine;
namespace ServiceProvider = app::ServiceProvider;

REGISTER_WINDOW(CommunityJoinWindow, CommunityJoinWindow::Show(&app::PresenterOf<JoinCommunityController>()))

void CommunityJoinWindow::Fill(const Ref<IJoinCommunityController>& controller) {
  _isJoining = false;
  rewardLabel->SetText(Number(controller->Reward()));
}

// The page opens outside of the game; the coins wait here. The server has booked them once it answers,
// whether or not this window is still there.
void CommunityJoinWindow::OnJoinButtonClicked() {
  // Further clicks do nothing while a request is under way. Fill and a failure set it back.
  if (std::exchange(_isJoining, true)) return;
  // Only the steps that touch the window are bound to its life. The others hold the controller and
  // the coins themselves.
  const std::function<void()> close = IfAlive(this, [this] { Close(); });
  const std::function<void()> allowRetry = IfAlive(this, [this] { _isJoining = false; });
  // The coins are read at the click, as a new configuration could change Reward() before the
  // answer comes.
  const auto onSuccess = [controller = Opened(), coins = Opened()->Reward(), close] {
    framework::URLUtil::OpenURL(ServiceProvider::settings->gameUrls->FunPageUrl());
    ThanksWindow::Show({.reason = ThanksWindowInfo::Reason::JoinedCommunity,
                        .coins = coins,
                        .onArrival = ServiceProvider::userServices->ExpectMoney(coins)});
    // Noted before the new request, so that HasReward() is already false while its answer is
    // awaited.
    controller->OnJoined();
    controller->RequestConfig();
    close();
  };
  const auto onError = [allowRetry](const std::string& error) {
    app::NetworkProblemByResponse::LogError(error);
    allowRetry();
    app::IRewardsUI::Current().ShowMessage(app::CommandReply::Explain(error));
  };
  ServiceProvider::slotGameInterface->Get<CommunityCommands>().Join(onSuccess, onError);
}

}  // namespace ui
