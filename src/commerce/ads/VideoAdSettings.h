#pragma once

#include <string>

#include "engine/Describe.h"
#include "engine/Ref.h"

namespace commerce {

// The game's account with the engine vendor's ad network.
struct VideoAdSettings : engine::Object {
  std::string engineAdsGameIdAndroid;
  std::string engineAdsPlacementIdAndroid;
  bool engineAdsTestMode = false;
  DESCRIBE(VideoAdSettings, (), engineAdsGameIdAndroid, engineAdsPlacementIdAndroid, engineAdsTestMode)
};

}  // namespace commerce
