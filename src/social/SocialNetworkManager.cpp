#include "SocialNetworkManager.h"

#include "LoginState.h"
#include "SlotsLogIn.h"
#include "app/services/Projects.h"
#include "engine/World.h"
#include "engine/platform/Device.h"
#include "networks/FBBehavior.h"
#include "networks/VKNetwork.h"

namespace social {

using namespace app;
using namespace engine;

static const PerWorld<Ref<SocialNetworkManager>> current;
SocialNetworkManager* SocialNetworkManager::Find() { return current->Get(); }

// The others have no software for the devices that the game runs on.
SocialNetworkManager::SocialNetworkManager(const SocialNetworkChoice& choice) {
  const auto offer = [&](SocialNetworkNames name, auto make) {
    if (!choice.bannedNetworks.contains(name))
      _networks[name] = std::make_unique<SocialNetworkInitializer>(name, make());
  };
  offer(SocialNetworkNames::FB, std::make_shared<FBBehavior>);
  offer(SocialNetworkNames::VK, std::make_shared<VKNetwork>);
  const auto recommended = choice.socialNetworkArgs.recommendedNetwork;
  if (recommended) _default = FindNetwork(*recommended);
  if (!_default) _default = FindNetwork(choice.defaultNetwork);
  if (!_default) throw framework::InvalidOperationError("No default network available");
  *current = this;
}

SocialNetworkInitializer* SocialNetworkManager::FindNetwork(SocialNetworkNames name) const {
  const auto found = _networks.find(name);
  return found == _networks.end() ? nullptr : found->second.get();
}

Task<> SocialNetworkManager::Initialize() {
  for (const auto& [name, network] : _networks) {
    co_await network->Initialize();
    World::Current().Raise(OnStateChange);
  }
}

bool SocialNetworkManager::IsLoggedInTo(SocialNetworkNames name) const {
  const auto* network = FindNetwork(name);
  return network && network->IsLoggedIn();
}

Task<std::optional<std::string>> SocialNetworkManager::LoginAsync(SocialNetworkNames name) {
  auto* network = FindNetwork(name);
  if (!network) co_return std::nullopt;
  const auto token = co_await network->LogIn();
  World::Current().Raise(OnStateChange);
  co_return token;
}

Task<> SocialNetworkManager::LogOutAsync(SocialNetworkNames name) {
  if (auto* network = FindNetwork(name)) co_await network->LogOut();
  World::Current().Raise(OnStateChange);
}

// On a network's own page the player comes and goes with that page.
bool SocialNetworkManager::CanManuallyLogIn() const {
  const Platform platform = Device::Facts().platform;
  return platform == Platform::Desktop ||
         (platform != Platform::Web && CurrentProject() != ProjectType::DuskwaterSlots);
}

std::set<SocialNetworkNames> SocialNetworkManager::AllowedToLogIn() const {
  std::set<SocialNetworkNames> names;
  if (!CanManuallyLogIn()) return names;
  for (const auto& [name, network] : _networks)
    if (!network->HasFailed() && !network->IsLoggedIn()) names.insert(name);
  return names;
}

bool SocialNetworkManager::IsLogOutAvailable(SocialNetworkNames network) const {
  return CanManuallyLogIn() && IsLoggedInTo(network) && !LoginState::IsStarted(network);
}

// A log-in may outlive this manager.
Task<LoginReward> SocialNetworkManager::Connect(SocialNetworkNames network) {
  return SlotsLogIn::Login(network);
}
Task<> SocialNetworkManager::Disconnect(SocialNetworkNames network) { return SlotsLogIn::LogOut(network); }

std::optional<SocialNetworkData> SocialNetworkManager::GetSocialNetworkData(SocialNetworkNames name) const {
  if (!IsLoggedInTo(name)) return {};
  const SNUserData user = FindNetwork(name)->UserData().value_or(SNUserData());
  return SocialNetworkData{.photoURL = user.photoURL, .firstName = user.firstName, .lastName = user.lastName};
}

}  // namespace social
