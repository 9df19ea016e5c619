#pragma once

#include "engine/Task.h"

namespace notifications {

// Whether the game may show notifications on this device. Newer devices ask the player, who can refuse twice;
// after that the game has to leave it at that.
class NotificationToken {
 public:
  static bool NeedsPermission();  // older devices show them unasked
  static bool CheckPermission();
  static bool CanAsk();
  static engine::Task<> AskForPermissions();
};

}  // namespace notifications
