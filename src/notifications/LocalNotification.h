#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Schedule.h"
#include "framework/values/InfoStorage.h"

namespace notifications {

// A notification for the device to show while the player is away. A list in the game's files tells what the
// device was given, until the game has taken it back.
struct LocalNotification : framework::IInfo {
  int id = 0;
  std::string title, message;
  Moment when;
  std::string tag;  // the reminder's name
  std::optional<Moment> expirationTime;

  // At night it makes no sound.
  bool IsSilent() const;
  // Without a message of its own the device needs the player's leave.
  static bool CanShow();

  static const std::vector<LocalNotification>& Notifications();
  // Hands them all to the device, in place of those that it had.
  static void Schedule(std::vector<LocalNotification> notifications);
  static void UnscheduleAll();

  void Store(framework::InfoStorage& storage) const override;
  void Restore(const framework::InfoStorage& storage) override;
};

}  // namespace notifications
