#include "WOFReminders.h"

#include <cmath>

#include "engine/platform/Preferences.h"
#include "notifications/Notification.h"

namespace events::wheel_of_fortune {

using namespace std::chrono;
using notifications::Moment, notifications::Notification;

static constexpr auto reminder = "fortune_wheel_reminder", lastDayReminder = "fortune_wheel_reminder_last_day";

// This evening and the next, unless the time for it has passed.
static std::vector<Moment> TimesOf(const app::IWOFConfiguration& data) {
  constexpr seconds SECONDS_TO_NOTIFICATION_IF_FORGOT_COLLECT{1800};
  const Moment now = notifications::Now();
  if (!data.isAvailable) return {now + seconds(data.TimeToNextSpin())};
  const Moment tomorrow =
      notifications::FromLocalTime(floor<days>(notifications::ToLocalTime(now)) + days(1));
  const Moment soon = now + SECONDS_TO_NOTIFICATION_IF_FORGOT_COLLECT;
  std::vector<Moment> times{soon > tomorrow ? tomorrow - 15min : soon, tomorrow + 21h};
  std::erase_if(times, [=](Moment time) { return time < now; });
  return times;
}

// Texts may tell by how much the day multiplies. Those for whole numbers are others.
static void SetNotificationContext(const std::string& name, float multiplier) {
  static constexpr auto MULTIPLIER = "fortune_wheel_multiplier",
                        MULTIPLIER_FLOAT = "fortune_wheel_multiplier_float";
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
  Notification::UnscheduleNotification(reminder);
  Notification::UnscheduleNotification(lastDayReminder);
  if (!data.isAvailable) engine::Preferences::SetInteger(reminder, 1);
  if (engine::Preferences::GetInteger(reminder) == 0) return;
  const bool isLastDay = data.day == DAY_WITH_HIGHEST_FREE_COEFF && data.isAvailable;
  const bool beginsAnew = data.day == DAY_WITH_HIGHEST_PAYED_COEFF && !data.coefficients.empty();
  const std::string name = isLastDay ? lastDayReminder : reminder;
  Notification::UpdateNotificationTime(name, TimesOf(data));
  SetNotificationContext(name, beginsAnew ? data.coefficients.front() : data.multiplier);
}

}  // namespace events::wheel_of_fortune
