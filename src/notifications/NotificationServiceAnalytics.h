#pragma once

#include <optional>
#include <vector>

#include "GetLocalNotificationsConfigCommand.h"
#include "framework/json/Json.h"

namespace notifications {

// What became of the notifications that the device was given, for those who write their texts.
class NotificationServiceAnalytics {
 public:
  enum Status { Planned = -1, Showed = 0, StartReason = 1 };

  // The start reason is the notification by which the player came into the game, if any. One that isn't among
  // these was the server's own.
  static Status CalcStatus(const NotificationShown& notification, std::optional<int> startReason);
  static framework::JsonArray MakePack(const std::vector<NotificationShown>& notifications,
                                       std::optional<int> startReason);
  static void Report(ILocalNotificationsServices& services,
                     const std::vector<NotificationShown>& notifications, std::optional<int> startReason);
};

}  // namespace notifications
