#pragma once

#include <string>

#include "framework/device/Platform.h"

namespace framework::PathHelper {

inline std::string PersistentDataPath() { return Platform::PersistentDataPath(); }
// The framework's preferences pass through here, so that a build could set them apart.
inline std::string PrefixPref(std::string key) { return key; }

}  // namespace framework::PathHelper
