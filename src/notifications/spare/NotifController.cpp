/*
 * Turns what the registered emitters want into device notifications when the game pauses, and
 * unschedules them when it resumes. SetNotifications collects the wishes, filters them, lets the
 * scheduler shift all their times together, and only then picks texts, so expiry is judged by the
 * shifted times.
 */
#include "NotifController.h"

#include <algorithm>

#include "engine/World.h"
#include "notifications/IDeviceNotifications.h"

namespace notifications {

using namespace std::chrono_literals;
using engine::World;

std::vector<LocalNotification> NotifObject::GeneratePlatformNotifs() const {
  std::vector<const Text*> fitting;
  for (const Text& text : texts)
    if (text.title.IsValid(context) && text.message.IsValid(context)) fitting.push_back(&text);
  // Shuffles the texts, so the order differs between leavings while no text repeats before all
  // fitting ones have served.
  for (size_t i = fitting.size(); i > 1; --i)
    std::swap(fitting[i - 1], fitting[size_t(World::Current().random.Range(0, int(i)))]);

  std::vector<LocalNotification> notifications;
  for (const Moment when : eventSchedule.eventTimes) {
    const size_t next = notifications.size();
    // With two fitting texts and four times, UseTextCount stops after two notifications, while
    // UseTimeCount goes round the texts twice.
    const bool isOver = generationBehaviour == EGenerationBehaviour::UseTextCount && next >= fitting.size();
    if (fitting.empty() || isOver) break;
    // An expired time uses up no text, since the next one is chosen by the number of notifications
    // made.
    if (expirationTime && when > *expirationTime) continue;
    const Text& text = *fitting[next % fitting.size()];
    LocalNotification& notification = notifications.emplace_back();
    notification.id = text.id;
    notification.title = text.title.ToString(context);
    notification.message = text.message.ToString(context);
    notification.when = when;
    notification.expirationTime = expirationTime;
  }
  return notifications;
}

IScheduler NotifController::CreateScheduler() {
  // Now() is read when the scheduler runs, so the ten seconds count from the leaving.
  return CompositionOfSchedulers({EventTimeRemapper([](Moment time) { return std::max(time, Now() + 10s); }),
                                  NightScheduler(22, 9, 30), SplitSameTimeNotifScheduler(3min)});
}

NotifController::NotifController(IScheduler scheduler, Filter filter)
    : _scheduler(std::move(scheduler)),
      _filter(std::move(filter)),
      _launchReason(IDeviceNotifications::Current().GetStartReasonNotificationId()),
      _pauses(World::Current().Paused.Connect(
          [this](bool paused) { paused ? SetNotifications() : LocalNotification::UnscheduleAll(); })) {
  LocalNotification::UnscheduleAll();
}

void NotifController::RegisterEmitter(std::shared_ptr<IBaseNotificationEmitter> emitter) {
  _emitters.push_back(std::move(emitter));
}
void NotifController::UnregisterEmitter(const IBaseNotificationEmitter& emitter) {
  std::erase_if(_emitters, [&](const auto& one) { return one.get() == &emitter; });
}

void NotifController::SetNotifications() {
  std::vector<NotifObject> wanted;
  // Each emitter is guarded by itself: one that throws doesn't keep the others from being asked.
  for (const auto& emitter : _emitters)
    World::Current().Guard(
        [&] { std::ranges::move(emitter->GetActualNotifs(), std::back_inserter(wanted)); });
  // Filtering comes before scheduling, so what is dropped doesn't push other times aside.
  if (_filter) wanted = _filter(std::move(wanted));

  // These point into wanted, and the scheduler changes the times through them. The vector must not
  // grow or shrink until it has run.
  std::vector<EventSchedule*> schedules;
  for (NotifObject& one : wanted) schedules.push_back(&one.eventSchedule);
  EventTimeList times(schedules);
  _scheduler(times);

  std::vector<LocalNotification> notifications;
  for (const NotifObject& one : wanted)
    std::ranges::move(one.GeneratePlatformNotifs(), std::back_inserter(notifications));
  std::ranges::stable_sort(notifications, {}, &LocalNotification::when);
  LocalNotification::Schedule(std::move(notifications));
}

}  // namespace notifications
