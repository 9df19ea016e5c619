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
struct SocialNetworkData {  // any text may be empty
  std::string photoURL;
  std::string firstName, lastName;
};

// What the player gets for coming in. The server has booked the coins; they are yet to be shown.
struct LoginReward {
  int64_t coins = 0;
  std::function<void()> onArrival = {};
};

// The social networks on this device.
class ISocialNetworkManager : public engine::Object {
 public:
  virtual SocialNetworkNames DefaultNetworkName() const = 0;
  std::string DefaultNetworkStringName() const { return ToStringName(DefaultNetworkName()); }  // "fb"
  virtual bool IsLoggedInTo(SocialNetworkNames network) const = 0;

  // What players can do about it by themselves: nothing, unless it is overridden.
  virtual bool CanManuallyLogIn() const { return false; }
  virtual std::set<SocialNetworkNames> AllowedToLogIn() const { return {}; }
  // The whole way into a network with the player's account.
  virtual engine::Task<LoginReward> Connect(SocialNetworkNames) { co_return LoginReward(); }
  virtual bool IsLogOutAvailable(SocialNetworkNames) const { return false; }
  virtual engine::Task<> Disconnect(SocialNetworkNames) { co_return; }
  // Nothing when the player isn't in that network.
  virtual std::optional<SocialNetworkData> GetSocialNetworkData(SocialNetworkNames) const { return {}; }

  engine::Event<> OnStateChange;  // the player has come into a network or left it, or a network has gone
};

namespace ServiceProvider {
inline constexpr Service<ISocialNetworkManager> socialNetworkManager{"socialNetworkManager"};
}

}  // namespace app
