#pragma once

#include <map>
#include <optional>
#include <string>

#include "engine/Describe.h"

namespace app {

enum class SocialNetworkNames { FB, VK, OK, Apple };
DESCRIBE_ENUM(SocialNetworkNames, FB, VK, OK, Apple)

// As commands and preferences call it.
inline std::string ToStringName(SocialNetworkNames network) {
  static constexpr const char* names[] = {"fb", "vk", "ok", "apple"};
  return names[int(network)];
}

// Where the player has an account, as the server knows it.
struct SocialNetworkArgs {
  std::map<SocialNetworkNames, bool> isLoggedIn;  // for each network in which the player is registered
  std::optional<SocialNetworkNames> recommendedNetwork;

  bool IsRegisteredInSocialNetwork(SocialNetworkNames network) const { return isLoggedIn.contains(network); }
  bool IsLoggedInToSocialNetwork(SocialNetworkNames network) const {
    const auto found = isLoggedIn.find(network);
    return found != isLoggedIn.end() && found->second;
  }
};

}  // namespace app
