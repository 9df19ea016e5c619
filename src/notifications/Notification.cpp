/*
 * Keeps a registry, one for each World, of what the player could be called back for. The update
 * methods create an entry at its first mention, while deleting an unknown name or key does
 * nothing. When the player leaves, ApplyScheduler is run on the registered times first, and
 * SetNotifications then passes on those that remain.
 */
#include "Notification.h"

#include <algorithm>

#include "engine/World.h"

namespace notifications {

namespace {

struct Registry {
  std::vector<Notification> notifications;  // in the order of their first mention
  Notification::Context context;
};

}  // namespace

static const engine::PerWorld<Registry> registry;

// The pointer leads into the vector, so it holds only until an entry is added or deleted.
static Notification* Find(std::string_view name) {
  const auto found = std::ranges::find(registry->notifications, name, &Notification::name);
  return found == registry->notifications.end() ? nullptr : &*found;
}
static Notification& GetOrCreate(const std::string& name) {
  if (Notification* known = Find(name)) return *known;
  return registry->notifications.emplace_back(Notification{.name = name});
}
static void Erase(Notification::Context& context, std::string_view key) {
  if (const auto found = context.find(key); found != context.end()) context.erase(found);
}

void Notification::UpdateNotificationTime(const std::string& name, std::vector<Moment> when, Moment latest) {
  // The flag marks these times as movable; LimitNotificationsAtFirstDay, too, drops only times
  // marked so.
  GetOrCreate(name).eventSchedule = EventSchedule{std::move(when), true, latest};
}
void Notification::UpdateNotificationExactTime(const std::string& name, std::vector<Moment> when) {
  GetOrCreate(name).eventSchedule = EventSchedule{std::move(when), false};
}
void Notification::UpdateNotificationExpireTime(const std::string& name, Moment expiresOn) {
  GetOrCreate(name).expiresOn = expiresOn;
}
// The entry keeps its place in the registry. An unknown name gets an entry without times, which
// SetNotifications skips.
void Notification::UnscheduleNotification(const std::string& name) {
  Notification& notification = GetOrCreate(name);
  notification.expiresOn.reset();
  notification.eventSchedule.reset();
}
void Notification::DeleteNotification(std::string_view name) {
  std::erase_if(registry->notifications, [&](const Notification& one) { return one.name == name; });
}

void Notification::UpdateNotificationContext(const std::string& name, const std::string& key,
                                             engine::Scalar value) {
  GetOrCreate(name).context[key] = std::move(value);
}
void Notification::DeleteNotificationContextKey(std::string_view name, std::string_view key) {
  if (Notification* notification = Find(name)) Erase(notification->context, key);
}
void Notification::UpdateGlobalContext(const std::string& key, engine::Scalar value) {
  registry->context[key] = std::move(value);
}
void Notification::DeleteNotificationGlobalContextKey(std::string_view key) { Erase(registry->context, key); }
void Notification::Clear() { *registry = {}; }

void Notification::ApplyScheduler(const IScheduler& scheduler) {
  // These point to the registered schedules, not to copies. The scheduler must not add or delete
  // notifications while it runs, as that would leave the pointers dangling.
  std::vector<EventSchedule*> schedules;
  for (Notification& notification : registry->notifications)
    if (notification.eventSchedule) schedules.push_back(&*notification.eventSchedule);
  EventTimeList times(schedules);
  scheduler(times);
}

void Notification::SetNotifications(const Filter& filter, const Setter& setNotification) {
  // The registry itself stays as it is, whatever is dropped below.
  std::vector<Notification> wanted = registry->notifications;
  // Missed times go before the filter runs, or it would count them towards its limit.
  for (Notification& one : wanted)
    if (auto& schedule = one.eventSchedule)
      std::erase_if(schedule->eventTimes, [&](Moment when) { return schedule->IsMissedBy(when); });
  if (filter) wanted = filter(std::move(wanted));
  for (Notification& notification : wanted) {
    if (!notification.eventSchedule) continue;
    // Inserting leaves existing keys alone: with its own "coins" of 5 and a global 9, the
    // notification keeps 5.
    notification.context.insert(registry->context.begin(), registry->context.end());
    // A time equal to the expiry still passes. The setter is called once for each time, so several
    // times for one notification.
    for (const Moment when : notification.eventSchedule->eventTimes)
      if (!notification.expiresOn || when <= *notification.expiresOn) setNotification(notification, when);
  }
}

}  // namespace notifications
