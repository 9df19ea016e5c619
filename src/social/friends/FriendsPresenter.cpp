/*
 * Loads what the server knows of the player's friends, claims the coins for those who play and
 * sends a reminder to those who don't. After a claim or a reminder the state is requested again,
 * whether the server agreed or not. The state is also reset whenever a user is initialized, since
 * friends belong to one player.
 */
#include "FriendsPresenter.h"

#include "app/connection/NetworkProblemByResponse.h"
#include "app/player/UserServices.h"
#include "app/rewards/IRewardsUI.h"
#include "app/services/ServiceInitializer.h"
#include "social/SocialNetworkManager.h"

namespace social {

using namespace app;
using engine::IfAlive;
using framework::JsonObject;

static const ServiceInitializer friendsPresenterInitializer(
    ServiceProvider::friendsPresenter,
    Needs(ServiceProvider::serverConnection, ServiceProvider::socialNetworkManager,
          ServiceProvider::userServices),
    [](const engine::Ref<IServerConnection>& connection, const auto&...) {
      return std::make_shared<FriendsPresenter>(connection);
    });

FriendsPresenter::FriendsPresenter(engine::Ref<IServerConnection> connection)
    : _connection(std::move(connection)),
      _newPlayer(
          ServiceProvider::userServices->OnUserInitialized.Connect([this](const auto&) { ResetState(); })) {}

void FriendsPresenter::GetConfigApi(OnConfig onSuccess, OnFailure onError) {
  CommandReply::Ask(*_connection, "friends.configuration", {}, CommandReply::Read<FriendsConfig>,
                    std::move(onSuccess), std::move(onError));
}

// Both callbacks are called without a check, so each must hold a function.
void FriendsPresenter::ClaimReward(std::function<void(int64_t coins)> onSuccess, OnFailure onError) {
  // The coins are those the server names in its reply, not the reward in the state, which may have
  // changed since.
  const auto read = [](const JsonObject& data) { return data.GetInt64("reward"); };
  const std::function<void(int64_t)> take = IfAlive(this, [this, onSuccess](int64_t coins) {
    onSuccess(coins);
    // The reward in the kept state is spent now, so that state is marked as old before the new one
    // is requested.
    MarkAsOld();
    RequestConfig();
  });
  const auto refuse = IfAlive(this, [this, onError](const std::string& error) {
    onError(error);
    MarkAsOld();
    RequestConfig();
  });
  CommandReply::Ask(*_connection, Change("friends.claimReward"), {}, read, take, refuse);
}

// The network carries the message; the server only notes that it went out.
void FriendsPresenter::WakeUpFriends() {
  auto* networks = SocialNetworkManager::Find();
  // Without a network manager or a state there is nobody to write to, and the server is told
  // nothing.
  if (!networks || !GetState()) return;
  // Takes the names and the text from the present state, before the requests below can replace it.
  // If the server then refuses, the reminder has gone out all the same; the player only sees the
  // explanation.
  networks->DefaultNetwork().SendReminder({GetState()->inactiveFriends, GetState()->wakeUpMessage});
  const auto refuse = IfAlive(this, [this](const std::string& error) {
    NetworkProblemByResponse::LogError(error);
    IRewardsUI::Current().ShowMessage(CommandReply::Explain(error));
    RequestConfig();
  });
  CommandReply::Tell(*_connection, "friends.wakeUp", {}, IfAlive(this, [this] { RequestConfig(); }), refuse);
}

}  // namespace social
