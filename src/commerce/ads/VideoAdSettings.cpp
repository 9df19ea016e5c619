/*
 * Registers VideoAdSettings, which the ad manager looks up among the assets.
 */
#include "VideoAdSettings.h"

#include "engine/content/Settings.h"

namespace commerce {

REGISTER_SETTINGS(VideoAdSettings)

}  // namespace commerce
