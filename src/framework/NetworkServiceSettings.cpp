/*
 * Picks the debug or the release server address by what Platform::IsDebug() says at each call.
 */
#include "NetworkServiceSettings.h"

#include "Platform.h"
#include "engine/Settings.h"

namespace framework {

REGISTER_SETTINGS(NetworkServiceSettings)

const std::string& NetworkServiceSettings::ServerUrl() const {
  return Platform::IsDebug() ? _debugServerUrl : _releaseServerUrl;
}

}  // namespace framework
