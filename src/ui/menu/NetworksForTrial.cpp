/*
 * Acts as the social networks with nothing but the set _joined. Connect and Disconnect change the
 * set first and then raise OnStateChange, so listeners already find the new state.
 */
#include "NetworksForTrial.h"

#include "engine/World.h"

namespace ui {

using namespace engine;

static const PerWorld<NetworksForTrial> networks;
NetworksForTrial& NetworksForTrial::Current() { return *networks; }

std::set<NetworksForTrial::Name> NetworksForTrial::AllowedToLogIn() const {
  std::set<Name> others;
  // Only these four are ever offered, less those already joined.
  for (const Name network : {Name::FB, Name::VK, Name::OK, Name::Apple})
    if (!IsLoggedInTo(network)) others.insert(network);
  return others;
}

Task<app::LoginReward> NetworksForTrial::Connect(Name network) {
  // Until this half second is over the network still counts as not joined.
  co_await Seconds(0.5);
  _joined.insert(network);
  World::Current().Raise(OnStateChange);
  co_return app::LoginReward();
}
Task<> NetworksForTrial::Disconnect(Name network) {
  _joined.erase(network);
  World::Current().Raise(OnStateChange);
  co_return;
}

std::optional<app::SocialNetworkData> NetworksForTrial::GetSocialNetworkData(Name network) const {
  if (!IsLoggedInTo(network)) return {};
  // Joined networks give data with default values, the others none.
  return app::SocialNetworkData();
}

}  // namespace ui
