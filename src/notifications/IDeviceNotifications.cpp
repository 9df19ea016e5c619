#include "IDeviceNotifications.h"

#include "engine/World.h"

namespace notifications {

using namespace engine;

static const PerWorld<std::shared_ptr<IDeviceNotifications>> current;

IDeviceNotifications& IDeviceNotifications::Current() {
  if (!*current) *current = std::make_shared<IDeviceNotifications>();
  return **current;
}
void IDeviceNotifications::SetCurrent(std::shared_ptr<IDeviceNotifications> notifications) {
  *current = std::move(notifications);
}

Task<bool> IDeviceNotifications::AskForPermissions() { co_return false; }

}  // namespace notifications
