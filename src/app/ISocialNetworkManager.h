#pragma once

#include <string>

#include "ServiceProvider.h"
#include "SocialNetworkArgs.h"

namespace app {

// What the game's core asks of the social networks.
class ISocialNetworkManager {
 public:
  virtual ~ISocialNetworkManager() = default;
  virtual SocialNetworkNames DefaultNetworkName() const = 0;
  virtual std::string DefaultNetworkStringName() const = 0;  // "fb"
};

namespace ServiceProvider {
inline constexpr Service<ISocialNetworkManager> socialNetworkManager{"socialNetworkManager"};
}

}  // namespace app
