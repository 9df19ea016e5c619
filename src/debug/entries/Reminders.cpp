/*
 * Lets testers set made-up reminders that take effect when the player leaves. Install only queues
 * a closure in a list kept per world; the OnLeaving signal, connected after the services are
 * ready, makes InstallChosen run the queue. This way the chosen reminders come after the game's
 * own and replace those with the same name.
 */
#include <algorithm>
#include <chrono>

#include "debug/OfflineServer.h"
#include "debug/TestersMenu.h"
#include "engine/World.h"
#include "framework/log/Log.h"
#include "notifications/Notification.h"
#include "notifications/NotificationRemindersInitializer.h"

namespace debug {

using namespace engine;
using namespace framework;
using namespace std::chrono;
using notifications::Notification;
namespace Log = framework::Log;

namespace {

struct Reminder {
  const char* caption;
  const char* name;
  // Counted from the moment of choosing, not of leaving; several values give one reminder several
  // times.
  std::vector<seconds> after;
  std::string key = {};  // of a value that its texts show
  Scalar value = {};
  seconds expiresAfter{0};  // 0 is never
};

// Times that would lie in the past, since the made-up event ends so soon, are five minutes.
const std::vector<Reminder>& Reminders() {
  static constexpr seconds eventEnd{10'000};
  static const std::vector<Reminder> all{
      {"InactiveSlotReminder(Musketeers)",
       "inactive_slot_exists_reminder",
       {2h, 24h},
       "slot_name",
       "Musketeers"},
      {"InactivityReminder()", "inactivity_reminder", {days(1), days(3), days(7), days(30)}},
      {"IncompleteQuestsReminder(5 min)", "incomplete_quests_reminder", {5min}},
      {"LastSpinWasLongTimeAgoReminder(5 min)", "last_spin_was_long_time_ago_reminder", {5min}},
      {"LeaveFromSlotOnFreeSpinsReminder(5 min)", "leave_from_slot_on_free_spins_reminder", {1h}},
      {"LoadingTimeReminder(1h, 1d)", "loading_time_reminder", {1h, days(1)}},
      {"LobbyTimeBonusReminder(1m, 100500)",
       "hourly_bonus_reminder",
       {1min},
       "hourly_bonus",
       int64_t(100'500)},
      {"NotClaimedAchievementsReminder(1m)", "achievements_reward_exist_reminder", {1min}},
      {"NotClaimedQuestsReminder(60m)", "quest_reward_exist_reminder", {15min}, "", {}, 60min},
      {"YouCanSpinReminder(1000000)", "you_can_spin_reminder", {24h}, "money", int64_t(1'000'000)},
      {"EventFreeSpin(5s)", "he_free_spin_reminder", {5s}, "", {}, eventEnd},
      {"EventSpinsLeft", "he_spins_left_reminder", {5min}, "", {}, eventEnd},
      {"EventDicesLeft", "he_dices_reminder", {15min}, "", {}, eventEnd}};
  return all;
}
// It has no caption because it has no item of its own: "Activate All" is what installs it.
const Reminder journey{"", "journey_24h_notif", {5min}};

const PerWorld<std::vector<std::function<void()>>> chosen;

// The time is taken now and kept in the closure. A five-minute reminder chosen at 12:00 is due at
// 12:05, even if the player leaves at 12:03.
void Install(const Reminder& reminder) {
  Log::Trace("{0} will be set when the player leaves", reminder.name);
  const auto now = notifications::Now();
  chosen->emplace_back([reminder, now] {
    std::vector<notifications::Moment> times;
    for (const seconds after : reminder.after) times.push_back(now + after);
    // Drops what is stored under this name first, so that times or values of the game's own
    // reminder don't mix with the made-up ones.
    Notification::DeleteNotification(reminder.name);
    Notification::UpdateNotificationTime(reminder.name, times);
    if (!reminder.key.empty())
      Notification::UpdateNotificationContext(reminder.name, reminder.key, reminder.value);
    // The quest reminder, for example, is due after 15 minutes and expires after 60, both from the
    // same moment.
    if (reminder.expiresAfter > 0s)
      Notification::UpdateNotificationExpireTime(reminder.name, now + reminder.expiresAfter);
  });
}

// The game has written its own reminders by then. Nobody is called back for what was made up.
void InstallChosen() {
  // Has to come before the loop, or it would also wipe the reminders just chosen.
  if (OfflineServer::WillForget()) Notification::Clear();
  // The exchange empties the list as it is read, so a choice is installed once and not again when
  // the player next leaves.
  for (const auto& install : std::exchange(*chosen, {})) install();
}

class NotificationTest : public TestMenuItem {
 public:
  NotificationTest() : TestMenuItem("Reminders") {}
  void OnStart() override { Run(FollowPlayer()); }
  DebugMenuItems GetChilds() override {
    DebugMenuItems items{Action("Activate All", [] {
      std::ranges::for_each(Reminders(), Install);
      Install(journey);
    })};
    // The lambda may keep a reference, since the list is static and constant.
    for (const Reminder& reminder : Reminders())
      items.push_back(Action(reminder.caption, [&reminder] { Install(reminder); }));
    return items;
  }

 private:
  Task<> FollowPlayer() {
    co_await app::ServiceProvider::WaitForInitialization();
    _leaving = app::ServiceProvider::localNotifications->OnLeaving.Connect(InstallChosen);
  }

  Connection _leaving;
};
const TestersEntry<NotificationTest> entry;

}  // namespace

}  // namespace debug
