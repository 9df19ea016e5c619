#pragma once

#include <string>

#include "app/services/Replaceable.h"
#include "engine/Task.h"

namespace notifications {

// What the device does for notifications: it shows them at their time, also when the game isn't running, and
// asks its owner whether it may. Where nothing is overridden, the device can't do it.
class IDeviceNotifications : public engine::Object, public app::Replaceable<IDeviceNotifications> {
 public:
  static constexpr int noReason = -1;

  // A JSON array of texts, each of them an object: LocalNotification tells its members.
  virtual void SetAlarmNotificationsFromJsonArr(const std::string& /*batch*/) {}
  virtual void CancelAlarmNotificationsAll() {}
  // The notification by which the player came into the game, until the game has taken note of it.
  virtual int GetStartReasonNotificationId() { return noReason; }
  virtual void ClearStartReasonNotificationId() {}

  virtual bool CheckPermission() { return false; }
  virtual engine::Task<bool> AskForPermissions();  // whether the player allows it
};

}  // namespace notifications
