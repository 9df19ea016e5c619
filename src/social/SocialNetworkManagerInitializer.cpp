#include "ConnectSocialAtLoading.h"
#include "LoginState.h"
#include "SNManager.h"
#include "SocialCommands.h"
#include "SocialNetworkManager.h"
#include "app/player/UserServices.h"
#include "app/services/GameUpdateService.h"
#include "app/services/ISlotGameInterface.h"
#include "app/services/ServiceInitializer.h"
#include "app/services/SettingsPrefab.h"
#include "app/slot_list/AssetBundleManagerInitializer.h"
#include "framework/frame/CoroutineHelper.h"
#include "framework/log/Log.h"
#include "game_id/GameIdService.h"
#include "ui/dialogs/ConnectSocNetworkWindow.h"

namespace social {

using namespace app;
using namespace engine;
using framework::Log::Trace;

namespace {

// Brings the player back into their network. The game doesn't wait for it, and goes on with the account that
// it has, whatever comes of it.
class WayBackIn : public Object {
 public:
  explicit WayBackIn(const SocialNetworkChoice& choice);

  SocialNetworkManager manager;

 private:
  Task<> ProceedWithLogin();
  Task<> LeaveOthersNetworks();
  void LoginToDefaultNetwork();

  Connection _loggedIn;
  Tasks _tasks;
};

WayBackIn::WayBackIn(const SocialNetworkChoice& choice) : manager(choice) {
  _loggedIn = ServiceProvider::globalEvents->OnUserLoggedIn.Connect([this](const auto& network) {
    if (!network.IsRealNetwork() || !manager.IsLoggedInTo(manager.DefaultNetworkName())) return;
    Trace("[App.Init][SocialNetworkManager] Logged in to default network, reset GameIdWasUsedLocally");
    GameIdWasUsedLocally::Reset();
  });
  _tasks.Run(ProceedWithLogin());
}

Task<> WayBackIn::ProceedWithLogin() {
  const SocialNetworkNames network = manager.DefaultNetworkName();
  const bool wasUndecided = LoginState::IsStarted(network);
  co_await manager.Initialize();
  co_await ServiceProvider::WaitForInitialization();
  co_await LeaveOthersNetworks();
  if (!manager.FindNetwork(network)->IsInitialized() || manager.IsLoggedInTo(network)) co_return;
  Trace("[App.Init][SocialNetworkManager] Social Network Manager is Initialized");
  const SocialNetworkArgs player = ServiceProvider::userServices->CurrentProfile().socialNetworkArgs;
  if (wasUndecided)
    co_await SocialCommands::Logout(network);
  else if (player.IsLoggedInToSocialNetwork(network))
    LoginToDefaultNetwork();
  else if (player.IsRegisteredInSocialNetwork(network) && manager.CanManuallyLogIn() &&
           co_await SocialCommands::Remind())
    co_await ui::ConnectSocNetworkWindow::ShowAsync();
}

// Who has begun anew may still be in a network as the player they were before. They would think that this
// account is safe.
Task<> WayBackIn::LeaveOthersNetworks() {
  if (!manager.CanManuallyLogIn()) co_return;  // the network's own page logs the player in
  for (const auto& [_, network] : NamedValues(SocialNetworkNames())) {
    const auto& player = ServiceProvider::userServices->CurrentProfile().socialNetworkArgs;
    const bool isLoggingIn = LoginState::IsStarted(network);
    if (manager.IsLoggedInTo(network) && !player.IsRegisteredInSocialNetwork(network) && !isLoggingIn)
      co_await manager.LogOutAsync(network);
  }
}

// The player may come back as somebody else, to whom another account belongs. After a code the network may
// belong to the account that they left behind, until they log in themselves.
void WayBackIn::LoginToDefaultNetwork() {
  if (GameIdWasUsedLocally::WasUsedLocally())
    return Trace("[App.Init][SocialNetworkManager] GameId was used locally, skip login to default network");
  framework::CoroutineHelper::Start(
      ui::ConnectSocNetworkWindow::ConnectAndThank(&manager, manager.DefaultNetworkName(), nullptr));
}

}  // namespace

static const ServiceInitializer socialNetworkManagerInitializer(
    ServiceProvider::socialNetworkManager,
    Needs(ServiceProvider::settings, ServiceProvider::userServices, ServiceProvider::slotGameInterface,
          ServiceProvider::globalEvents, ServiceProvider::gameUpdate, ServiceProvider::gameId),
    [](Ref<SettingsPrefab>, Ref<UserServices> userServices, auto...) {
      const auto& player = userServices->CurrentProfile().socialNetworkArgs;
      const auto wayBackIn = std::make_shared<WayBackIn>(SNManager::Current().ChooseFor(player));
      return std::shared_ptr<ISocialNetworkManager>(wayBackIn, &wayBackIn->manager);
    });

// The lobby waits for a player who is asked how to log in; no other service does.
constexpr Service<bool> connectAtLoading{"connectAtLoading"};
static const ServiceInitializer connectAtLoadingInitializer(
    connectAtLoading, Needs(ServiceProvider::socialNetworkManager),
    [](Ref<ISocialNetworkManager>) static->Task<bool> {
      co_await ConnectSocialAtLoading::ShowWindowIfNeeded(SocialNetworkManager::Find());
      co_return true;
    });

}  // namespace social
