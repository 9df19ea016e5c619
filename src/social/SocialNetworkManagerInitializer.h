#pragma once

#include <functional>
#include <memory>

#include "SNManager.h"
#include "app/accounts/IGameIdService.h"
#include "app/accounts/ISocialNetworkManager.h"
#include "app/connection/CommandReply.h"
#include "app/player/UserServices.h"

namespace social {

class ISocialReminder : public engine::Object {
 public:
  // Asks the server whether now is the time to remind the player of a network.
  virtual void Remind(std::function<void(bool showWindow)> onSuccess, app::CommandReply::OnError onError) = 0;
};

// What the log-in of a start needs besides the services.
struct ProceedWithLoginArgs {
  engine::Ref<app::ISocialNetworkManager> snManager;
  engine::Ref<app::IGameIdService> gameIdService;  // none in a build without
  engine::Ref<app::UserServices> userServices;
  engine::Ref<ISocialReminder> socialReminder;
};

// How the player sees it.
struct SocialNetworkWindows {
  std::function<void()> showConnectWindow;
  // Offers to connect before the lobby opens, where that is wanted. Ends with false when the player declined
  // or wasn't asked.
  std::function<engine::Task<bool>(ProceedWithLoginArgs args)> connectAtLoading;
};

// Brings the player back into their social network while the game starts. Whatever comes of that, the game
// goes on with the account that it had. The manager registers itself with this as the end of its task:
//
//   const auto manager = std::make_shared<SocialNetworkManager>(Choose(SNManager::Current(), player), ...);
//   co_return co_await InitializeAsync(manager, args, windows);
class SocialNetworkManagerInitializer : public engine::Object {
 public:
  using Manager = std::shared_ptr<app::ISocialNetworkManager>;

  static app::SocialNetworkChoice Choose(const SNManager& settings, const app::SocialNetworkArgs& player);
  // The manager is new. Its place in the arguments is filled here.
  static engine::Task<Manager> InitializeAsync(Manager manager, ProceedWithLoginArgs args,
                                               SocialNetworkWindows windows);

  SocialNetworkManagerInitializer(Manager manager, ProceedWithLoginArgs args, SocialNetworkWindows windows);

 private:
  engine::Task<> InitializeDefaultNetwork();
  engine::Task<> ProceedWithLogin();
  engine::Task<> LoginToDefaultNetwork();
  void KeepGameIdUntilLogin();
  void Remind() const;
  engine::Task<> ConnectAtLoading();

  const Manager _manager;
  const ProceedWithLoginArgs _args;
  const SocialNetworkWindows _windows;
  bool _isInitialized = false;
  engine::Connection _initialized;
  engine::Connection _loggedIn;
  engine::Tasks _tasks;
};

}  // namespace social
