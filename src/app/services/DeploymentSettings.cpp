/*
 * Finds the deployment settings among the current world's assets and builds the address to ping
 * from them.
 */
#include "DeploymentSettings.h"

#include "engine/World.h"
#include "framework/backend/NetworkServiceSettings.h"

namespace app {

REGISTER_SETTINGS(DeploymentSettings)

const DeploymentSettings& DeploymentSettings::Current() {
  return *engine::World::Current().assets.Find<DeploymentSettings>("DeploymentSettings");
}

std::string DeploymentSettings::PingAddress() const {
  using framework::NetworkServiceSettings;
  auto& assets = engine::World::Current().assets;
  // The two parts are joined as they are, which is why pingFile brings its own slash, as in
  // "/ping.txt".
  return assets.Find<NetworkServiceSettings>("NetworkServiceSettings")->ServerUrl() + pingFile;
}

}  // namespace app
