/*
 * Registers the hints class with the settings and holds nothing else.
 */
#include "WireframeHints.h"

#include "Settings.h"

namespace engine {

REGISTER_SETTINGS(WireframeHints)

}  // namespace engine
