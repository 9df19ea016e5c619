/*
 * Picks the server address anew at each call: the debug one while Platform::IsDebug() holds, else
 * the release one.
 */
#include "NetworkServiceSettings.h"

#include "engine/content/Settings.h"
#include "framework/device/Platform.h"

namespace framework {

REGISTER_SETTINGS(NetworkServiceSettings)

const std::string& NetworkServiceSettings::ServerUrl() const {
  return Platform::IsDebug() ? _debugServerUrl : _releaseServerUrl;
}

}  // namespace framework
