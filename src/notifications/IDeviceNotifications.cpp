/*
 * Answers the permission request with false, asking nobody, unless a subclass overrides it.
 */
#include "IDeviceNotifications.h"

namespace notifications {

using namespace engine;

Task<bool> IDeviceNotifications::AskForPermissions() { co_return false; }

}  // namespace notifications
