#pragma once

#include <string>

#include "engine/Settings.h"

namespace app {

// What the game's makers agree on with those who run its servers.
class DeploymentSettings : public engine::Object {
 public:
  static const DeploymentSettings& Current();

  std::string pingAddress;          // a small file on the game's own server
  std::string publicPingAddress;    // a site that is always up
  std::string clientKey;            // proves to the server that the game asks for a new player
  std::string accountDeletionPage;  // its address ends with the player's id
  std::string accountDeletionKey;   // proves to that page that the player asks
  DESCRIBE(DeploymentSettings, (), pingAddress, publicPingAddress, clientKey, accountDeletionPage,
           accountDeletionKey)
};

}  // namespace app
