/*
 * Plans up to two reminders from the wheel's state: one for the next free spin, or for one still
 * waiting today, and one for 21:00 tomorrow if a spin is waiting now. Install() first takes back
 * what it planned before, so each new state replaces the old plan.
 */
#include "WOFReminders.h"

#include <cmath>

#include "engine/platform/Preferences.h"
#include "notifications/Notification.h"

namespace events::wheel_of_fortune {

using namespace std::chrono;
using notifications::Moment, notifications::Notification;

static constexpr auto reminder = "fortune_wheel_reminder",
                      lastDayReminder = "fortune_wheel_reminder_last_day",
                      tomorrowsReminder = "fortune_wheel_reminder#tomorrow";

static void Remind(const std::string& name, Moment when) {
  if (when >= notifications::Now()) Notification::UpdateNotificationTime(name, {when});
}

static Moment Tomorrow() {
  // Rounding local time down to days gives last midnight, and a day more the coming one.
  return notifications::FromLocalTime(floor<days>(notifications::ToLocalTime(notifications::Now())) +
                                      days(1));
}

static Moment FirstTimeOf(const app::IWOFConfiguration& data) {
  constexpr seconds SECONDS_TO_NOTIFICATION_IF_FORGOT_COLLECT{1800};
  if (!data.isAvailable) return notifications::Now() + seconds(data.TimeToNextSpin());
  const Moment soon = notifications::Now() + SECONDS_TO_NOTIFICATION_IF_FORGOT_COLLECT;
  // A reminder for today mustn't slip into tomorrow: at 23:40 half an hour later would be 00:10,
  // so 23:45 is taken. At 23:50 that has passed, and Remind() skips it.
  return soon > Tomorrow() ? Tomorrow() - 15min : soon;
}

// Texts may tell by how much the day multiplies. Those for whole numbers are others.
static void SetNotificationContext(const std::string& name, float multiplier) {
  static constexpr auto MULTIPLIER = "fortune_wheel_multiplier",
                        MULTIPLIER_FLOAT = "fortune_wheel_multiplier_float";
  // Both keys go first, as a factor of 2 and one of 1.5 use different ones and the old one would
  // stay beside the new.
  Notification::DeleteNotificationContextKey(name, MULTIPLIER);
  Notification::DeleteNotificationContextKey(name, MULTIPLIER_FLOAT);
  if (multiplier <= 1) return;
  if (std::abs(multiplier - std::round(multiplier)) < 1e-6)
    Notification::UpdateNotificationContext(name, MULTIPLIER, int(std::round(multiplier)));
  else
    Notification::UpdateNotificationContext(name, MULTIPLIER_FLOAT, multiplier);
}

void WOFReminders::Install(const app::IWOFConfiguration& data) {
  constexpr int DAY_WITH_HIGHEST_FREE_COEFF = 6, DAY_WITH_HIGHEST_PAYED_COEFF = 7;
  for (const auto* name : {reminder, lastDayReminder, tomorrowsReminder})
    Notification::UnscheduleNotification(name);
  // A wheel without a free spin shows that the player has used it. The mark is kept in the
  // preferences under the reminder's own name.
  if (!data.isAvailable) engine::Preferences::SetInteger(reminder, 1);
  if (engine::Preferences::GetInteger(reminder) == 0) return;
  const bool isLastDay = data.day == DAY_WITH_HIGHEST_FREE_COEFF && data.isAvailable;
  const bool beginsAnew = data.day == DAY_WITH_HIGHEST_PAYED_COEFF && !data.coefficients.empty();
  const std::string name = isLastDay ? lastDayReminder : reminder;
  Remind(name, FirstTimeOf(data));
  // After day 7 the row starts over, so the first coefficient is promised and not the current
  // multiplier.
  SetNotificationContext(name, beginsAnew ? data.coefficients.front() : data.multiplier);
  // Whoever hasn't come by then begins the row anew: nothing is promised to them.
  if (data.isAvailable) Remind(tomorrowsReminder, Tomorrow() + 21h);
}

}  // namespace events::wheel_of_fortune
