#include "CommunityWindows.h"

#include "app/connection/NetworkProblemByResponse.h"
#include "app/features/FeatureManagersContainer.h"
#include "app/player/UserServices.h"
#include "app/services/ISlotGameInterface.h"
#include "app/services/SettingsPrefab.h"
#include "framework/device/Launchers.h"
#include "framework/texts/Locale.h"
#include "framework/texts/LocaleExtension.h"
#include "ui/flights/ResourcesAnimationManager.h"

namespace social {

using namespace engine;
namespace ServiceProvider = app::ServiceProvider;

REGISTER_WINDOW(
    CommunityJoinWindow,
    CommunityJoinWindow::Show(ServiceProvider::featureManagersContainer->Get<ui::JoinCommunityController>()))
REGISTER_WINDOW(CommunityJoinRewardWindow, CommunityJoinRewardWindow::Show(5000))

static std::string Write(int64_t coins) {
  return framework::LocaleExtension::GetNumberToText(framework::Locale::CurrentLocale(), coins);
}

void CommunityJoinWindow::Fill(const Ref<ui::IJoinCommunityController>& controller) {
  _isJoining = false;
  rewardLabel->SetText(Write(controller->Reward()));
}

// The page opens outside of the game; the coins wait here.
void CommunityJoinWindow::OnJoinButtonClicked() {
  if (std::exchange(_isJoining, true)) return;
  const auto onSuccess = [this, coins = Opened()->Reward()] {
    framework::URLUtil::OpenURL(ServiceProvider::settings->gameUrls->FunPageUrl());
    CommunityJoinRewardWindow::Show(coins);
    Opened()->RequestConfig();
    Close();
  };
  const auto onError = [this](const std::string& error) {
    app::NetworkProblemByResponse::LogError(error);
    _isJoining = false;
  };
  ServiceProvider::slotGameInterface->Get<ui::CommunityCommands>().Join(IfAlive(this, onSuccess),
                                                                        IfAlive(this, onError));
}

void CommunityJoinRewardWindow::Fill(const int64_t& coins) {
  _isBusy = false;
  _arrive = ServiceProvider::userServices->ExpectMoney(coins);
  rewardLabel->SetText(Write(coins));
}

bool CommunityJoinRewardWindow::TryClose() {
  CollectReward();
  return true;
}

void CommunityJoinRewardWindow::CollectReward() {
  if (std::exchange(_isBusy, true)) return;
  const auto land = [arrive = std::exchange(_arrive, nullptr),
                     window = Ref<CommunityJoinRewardWindow>(this)] {
    engine::Fire(arrive);
    if (window) window->Close();
  };
  ui::ResourcesAnimationManager::PlayAnimation(ui::ESlotResources::Money, *collectButton, land);
}

void CommunityJoinRewardWindow::OnClosed() { engine::Fire(std::exchange(_arrive, nullptr)); }

}  // namespace social
