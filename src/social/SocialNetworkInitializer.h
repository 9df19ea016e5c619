#pragma once

#include <memory>

#include "app/accounts/SocialNetworkArgs.h"
#include "networks/ISocialNetwork.h"

namespace social {

// One network on its way through the game. Whatever the network does, each step ends in time.
class SocialNetworkInitializer : public engine::Object {
 public:
  SocialNetworkInitializer(app::SocialNetworkNames name, std::shared_ptr<ISocialNetwork> network)
      : name(name), network(std::move(network)) {}

  const app::SocialNetworkNames name;
  const std::shared_ptr<ISocialNetwork> network;

  engine::Task<> Initialize();  // once
  bool IsInitialized() const { return _state == State::Ready; }
  bool HasFailed() const { return _state == State::Failed; }  // for the rest of the run
  bool IsLoggedIn() const { return network->IsSessionValid(); }

  // Gives the token; nothing when the player or the network didn't go along.
  engine::Task<std::optional<std::string>> LogIn();
  engine::Task<> LogOut();
  const std::optional<SNUserData>& UserData() const { return _userData; }  // none until it has come

 private:
  engine::Task<> LoadUserData();

  enum class State { New, Initializing, Ready, Failed } _state = State::New;
  std::optional<SNUserData> _userData;
};

}  // namespace social
