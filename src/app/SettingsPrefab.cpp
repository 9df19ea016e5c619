/*
 * Registers SettingsPrefab with the engine's settings under its type.
 */
#include "SettingsPrefab.h"

#include "ServiceInitializer.h"
#include "engine/Settings.h"
#include "engine/World.h"

namespace app {

using namespace engine;

REGISTER_SETTINGS(SettingsPrefab)

}  // namespace app
