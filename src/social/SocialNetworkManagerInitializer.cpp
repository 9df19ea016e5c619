#include "SocialNetworkManagerInitializer.h"

#include "app/connection/NetworkProblemByResponse.h"
#include "framework/log/Log.h"

namespace social {

using namespace app;
using enum SocialNetworkNames;
using framework::Log::Trace;

// Each player is offered the networks of one part of the world.
SocialNetworkChoice SocialNetworkManagerInitializer::Choose(const SNManager& settings,
                                                            const SocialNetworkArgs& player) {
  const auto recommended = player.recommendedNetwork;
  SocialNetworkChoice choice{player, settings.DetectCurrentNetwork(), {OK, VK}};
  if (recommended == VK || recommended == OK) choice.bannedNetworks = {FB};
  if (choice.bannedNetworks.contains(choice.defaultNetwork))
    choice.defaultNetwork = choice.bannedNetworks.contains(FB) ? VK : FB;
  return choice;
}

engine::Task<SocialNetworkManagerInitializer::Manager> SocialNetworkManagerInitializer::InitializeAsync(
    Manager manager, ProceedWithLoginArgs args, SocialNetworkWindows windows) {
  args.snManager = manager.get();
  const auto self = std::make_shared<SocialNetworkManagerInitializer>(manager, args, std::move(windows));
  co_await self->_tasks.Run(self->InitializeDefaultNetwork());
  co_await self->_tasks.Run(self->ProceedWithLogin());
  co_await self->_tasks.Run(self->ConnectAtLoading());
  // Whoever holds the manager also keeps what goes on after the start.
  co_return Manager(self, manager.get());
}

SocialNetworkManagerInitializer::SocialNetworkManagerInitializer(Manager manager, ProceedWithLoginArgs args,
                                                                 SocialNetworkWindows windows)
    : _manager(std::move(manager)),
      _args(std::move(args)),
      _windows(std::move(windows)),
      _initialized(_manager->OnInitialized.Connect([this] { _isInitialized = true; })) {}

// The other networks go on by themselves. When the default one fails, the player can do without.
engine::Task<> SocialNetworkManagerInitializer::InitializeDefaultNetwork() {
  Trace("[App.Init][SocialNetworkManager] Call Initialize");
  const engine::TaskHandle all = _tasks.Run(_manager->Initialize());
  co_await engine::Until([this, all] { return _isInitialized || !all.IsRunning(); });
}

engine::Task<> SocialNetworkManagerInitializer::ProceedWithLogin() {
  if (!_isInitialized) co_return;
  Trace("[App.Init][SocialNetworkManager] Social Network Manager is Initialized");
  const SocialNetworkNames network = _manager->DefaultNetworkName();
  const SocialNetworkArgs player = _args.userServices->CurrentProfile().socialNetworkArgs;
  if (player.IsLoggedInToSocialNetwork(network))
    co_await LoginToDefaultNetwork();
  else if (player.IsRegisteredInSocialNetwork(network))
    Remind();
}

engine::Task<> SocialNetworkManagerInitializer::LoginToDefaultNetwork() {
  const SocialNetworkNames network = _manager->DefaultNetworkName();
  if (_manager->IsLoggedInTo(network) || _manager->IsLoginStateStarted(network)) co_return;
  if (_args.gameIdService && _args.gameIdService->WasUsedLocally()) {
    KeepGameIdUntilLogin();
  } else if (!co_await _manager->LoginAsync(network)) {
    Trace("[App.Init][SocialNetworkManager] Cancelled to login to default network");
  }
}

// The network may belong to the account that the player left behind with the code.
void SocialNetworkManagerInitializer::KeepGameIdUntilLogin() {
  Trace("[App.Init][SocialNetworkManager] GameId was used locally, skip login to default network");
  _loggedIn = _manager->OnLoggedIn.Connect([this](SocialNetworkNames network) {
    if (network != _manager->DefaultNetworkName() || !_args.gameIdService) return;
    Trace("[App.Init][SocialNetworkManager] Logged in to default network, reset GameIdWasUsedLocally");
    _args.gameIdService->ResetUsedLocally();
  });
}

void SocialNetworkManagerInitializer::Remind() const {
  const auto show = [this](bool showWindow) {
    if (showWindow) _windows.showConnectWindow();
  };
  _args.socialReminder->Remind(engine::IfAlive(this, show), NetworkProblemByResponse::LogError);
}

engine::Task<> SocialNetworkManagerInitializer::ConnectAtLoading() {
  co_await _windows.connectAtLoading(_args);
}

}  // namespace social
