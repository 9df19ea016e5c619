/*
 * Replaces both of the wheel's notifications with each state it is given, so that none is left
 * over from an older one. The reminder of a free turn also needs the mark that Impress stores in
 * the preferences.
 */
#include "WOFXReminder.h"

#include "engine/platform/Preferences.h"
#include "notifications/Notification.h"

namespace sibling {

using namespace std::chrono;
using notifications::Notification;

static constexpr auto reminder = "fortune_wheel_reminder", upgradeReminder = "fortune_wheel_upgrade_reminder";

void WOFXReminder::Install(const WOFXConfig& wheel) {
  constexpr seconds soon = 15min;
  const seconds timeLeft(wheel.TimeToNextSpin());
  Notification::DeleteNotification(reminder);
  Notification::DeleteNotification(upgradeReminder);
  // With 20 minutes left the reminder is set for that moment; with 10 left there is none.
  if (engine::Preferences::GetInteger(reminder) == 1 && timeLeft >= soon)
    Notification::UpdateNotificationTime(reminder, {notifications::Now() + timeLeft});
  const auto canBeUpgraded = [](const WOFXConfig::Color& color) { return color.upgradeAttempts > 0; };
  if (wheel.isAvailable && std::ranges::any_of(wheel.colors, canBeUpgraded))
    Notification::UpdateNotificationTime(upgradeReminder, {notifications::Now() + soon});
}

void WOFXReminder::Impress() { engine::Preferences::SetInteger(reminder, 1); }

}  // namespace sibling
