#pragma once

#include <optional>
#include <set>
#include <string>

#include "SocialNetworkArgs.h"
#include "app/services/ServiceProvider.h"
#include "engine/Event.h"
#include "engine/Task.h"

namespace app {

// Which networks the game offers a player.
struct SocialNetworkChoice {
  SocialNetworkArgs socialNetworkArgs;
  SocialNetworkNames defaultNetwork = SocialNetworkNames::FB;  // unless the server recommends another one
  std::set<SocialNetworkNames> bannedNetworks;
};

// How a network shows the player.
struct SocialNetworkData {
  std::string photoURL;  // may be empty
};

// The social networks on this device.
class ISocialNetworkManager : public engine::Object {
 public:
  virtual engine::Task<> Initialize() = 0;  // of all networks, one after the other
  virtual SocialNetworkNames DefaultNetworkName() const = 0;
  virtual std::string DefaultNetworkStringName() const = 0;  // "fb"
  virtual bool IsLoggedInTo(SocialNetworkNames network) const = 0;
  // A log-in was begun, in this run or an earlier one, and never came to its end.
  virtual bool IsLoginStateStarted(SocialNetworkNames network) const = 0;
  // Gives the network's token, or nothing when the player or the network didn't go along.
  virtual engine::Task<std::optional<std::string>> LoginAsync(SocialNetworkNames network) = 0;

  // What players can do about it by themselves: nothing, unless it is overridden.
  virtual bool CanManuallyLogIn() const { return false; }
  virtual std::set<SocialNetworkNames> AllowedToLogIn() const { return {}; }
  // The whole way into a network with the player's account; gives the coins that they get for it.
  virtual engine::Task<int64_t> Connect(SocialNetworkNames) { co_return 0; }
  virtual bool IsLogOutAvailable(SocialNetworkNames) const { return false; }
  virtual engine::Task<> Disconnect(SocialNetworkNames) { co_return; }
  // Nothing when the player isn't in that network.
  virtual std::optional<SocialNetworkData> GetSocialNetworkData(SocialNetworkNames) const { return {}; }

  engine::Event<> OnStateChange;  // the player has come into a network, or left it
  engine::Event<> OnInitialized;  // the default network is ready; the others may take longer
  engine::Event<SocialNetworkNames> OnLoggedIn;
};

namespace ServiceProvider {
inline constexpr Service<ISocialNetworkManager> socialNetworkManager{"socialNetworkManager"};
}

}  // namespace app
