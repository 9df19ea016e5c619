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

  engine::Event<> OnInitialized;  // the default network is ready; the others may take longer
  engine::Event<SocialNetworkNames> OnLoggedIn;
};

namespace ServiceProvider {
inline constexpr Service<ISocialNetworkManager> socialNetworkManager{"socialNetworkManager"};
}

}  // namespace app
