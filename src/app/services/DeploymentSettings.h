#pragma once

#include <string>

#include "engine/content/Settings.h"

namespace app {

// What the game's makers agree on with those who run its servers.
class DeploymentSettings : public engine::Object {
 public:
  static const DeploymentSettings& Current();

  std::string PingAddress() const;

  std::string pingFile;            // a small one on the game's server, with a slash before it
  std::string publicPingAddress;   // a site that is always up
  std::string clientKey;           // proves to the server that the game asks for a new player
  std::string accountDeletionKey;  // proves to that page that the player asks
  std::string paymentKey;          // signs what the payment page is told
  DESCRIBE(DeploymentSettings, (), pingFile, publicPingAddress, clientKey, accountDeletionKey, paymentKey)
};

}  // namespace app
