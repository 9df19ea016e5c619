#include "ConnectSocialAtLoading.h"

#include <algorithm>

#include "app/services/GameConstants.h"
#include "app/services/GameUpdateService.h"
#include "engine/World.h"
#include "framework/frame/CoroutineHelper.h"
#include "framework/log/Log.h"
#include "game_id/GameIdService.h"
#include "game_id/GameIdWindows.h"
#include "ui/dialogs/ConnectSocNetworkWindow.h"
#include "ui/screen/ScreenLock.h"
#include "ui/windows/WindowManager.h"

namespace social {

using namespace engine;
using app::SocialNetworkNames;
using framework::CoroutineHelper;

REGISTER_WINDOW(ConnectSocialAtLoading, ConnectSocialAtLoading::Show({SocialNetworkManager::Find(), nullptr}))

// The very first scene is over in no time; the next one shows how the game loads.
static bool IsInFirstScene() {
  const std::string& scene = World::Current().scenes.Active().name;
  return std::ranges::count(app::GameConstants::InitialSceneNames, scene) > 0 &&
         !app::GameConstants::IsLoadingScene(scene);
}

static bool IsOfferNeeded(const SocialNetworkManager& networks) {
  const auto* update = app::ServiceProvider::gameUpdate.Find();
  return app::GameConstants::IsLoadingScene(World::Current().scenes.Active().name) &&
         !(update && update->peaceOfNews) && networks.AllowedToLogIn().contains(SocialNetworkNames::VK);
}

// Only the network can tell whether the player is in. One that doesn't do so soon holds nobody up.
Task<> ConnectSocialAtLoading::ShowWindowIfNeeded(Ref<SocialNetworkManager> networks) {
  constexpr double patience = 1;
  co_await Until([] { return !IsInFirstScene(); });
  if (!IsOfferNeeded(*networks)) co_return;
  const double end = World::Current().Now().game + patience;
  const auto* network = networks->FindNetwork(SocialNetworkNames::VK);
  co_await Until([network, end] { return network->IsInitialized() || World::Current().Now().game >= end; });
  if (!network->IsInitialized() || !IsOfferNeeded(*networks)) co_return;
  framework::Log::Trace("[App.Init][SocialNetworkManager] Show ConnectSocialAtLoading window");
  const Answer answer;
  Show({networks, answer.Success()});
  co_await answer;
}

void ConnectSocialAtLoading::Fill(const ConnectSocialAtLoadingInfo& info) {
  _onEnd = info.onEnd;
  ShowOnly(info.networks->AllowedToLogIn(), socialNetworkObjects);
  gameIdButton->SetActive(false);
  layout->Reposition();
  Run(OfferGameId());
  ui::ScreenLock::Unlock();
}

// On a slow line the server tells only now whether codes may be used.
Task<> ConnectSocialAtLoading::OfferGameId() {
  co_await Until([] {
    const auto* gameId = GameIdService::Find();
    return gameId && gameId->AllowedToUse() && !GameIdWasUsedLocally::WasUsedLocally();
  });
  gameIdButton->SetActive(true);
  layout->Reposition();
}

// When it takes long, the log-in goes on beside the lobby. Whoever is asked which account to keep has all the
// time for it.
static Task<> EndLater(std::function<void()> onEnd) {
  constexpr double patience = 15;
  double waited = 0;
  co_await Until([&waited] {
    const bool isAsked = ui::WindowManager::Current().IsWindowOpened(ui::WindowType::MergeAccountsWindow);
    waited = isAsked ? 0 : waited + World::Current().Now().delta;
    return waited >= patience;
  });
  Fire(onEnd);
}

void ConnectSocialAtLoading::Connect(SocialNetworkNames network) {
  const auto onEnd = std::exchange(_onEnd, nullptr);
  CoroutineHelper::Start(ui::ConnectSocNetworkWindow::ConnectAndThank(Opened().networks, network, onEnd));
  CoroutineHelper::Start(EndLater(onEnd));
  Close();
}

void ConnectSocialAtLoading::EnterGameId() {
  GameIdInputWindow::Show({}, std::exchange(_onEnd, nullptr));
  Close();
}

}  // namespace social
