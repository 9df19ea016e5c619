/*
 * Works out from the seconds an event has left when to remind of it, and replaces what the
 * registry held under that name.
 */
#include "EventReminders.h"

#include "notifications/Notification.h"

namespace notifications {

using namespace std::chrono;

void EventReminders::InstallExpireReminder(const std::string& name, int64_t endIn, seconds before,
                                           Timing timing) {
  Notification::DeleteNotification(name);
  if (endIn <= 0 || (timing == Timing::Ahead && seconds(endIn) <= before)) return;
  const Moment end = Now() + seconds(endIn);
  // InTime takes the planned time as the latest one, so any delay makes it missed. Ahead may be
  // moved later.
  if (timing == Timing::Exact)
    Notification::UpdateNotificationExactTime(name, {end - before});
  else
    Notification::UpdateNotificationTime(name, {end - before},
                                         timing == Timing::InTime ? end - before : Moment::max());
  Notification::UpdateNotificationExpireTime(name, end);
}

void EventReminders::InstallInProgressReminder(const std::string& name, int64_t endIn) {
  Notification::DeleteNotification(name);
  const seconds left(endIn);
  std::vector<Moment> times;
  // With 53 hours left this gives two times, after 24 and 48 hours.
  for (days day{1}; day <= left; ++day) times.push_back(Now() + day);
  if (times.empty()) return;
  Notification::UpdateNotificationExactTime(name, std::move(times));
  Notification::UpdateNotificationExpireTime(name, Now() + left);
}

}  // namespace notifications
