/*
 * Registers the settings type and finds its asset by name in the current world.
 */
#include "DeploymentSettings.h"

#include "engine/World.h"

namespace app {

REGISTER_SETTINGS(DeploymentSettings)

const DeploymentSettings& DeploymentSettings::Current() {
  return *engine::World::Current().assets.Find<DeploymentSettings>("DeploymentSettings");
}

}  // namespace app
