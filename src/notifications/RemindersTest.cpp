/*
 * Follows reminders from the registry to the phone. The first tests enter times under short names,
 * let schedulers move them and read the outcome through Wanted as one line of text. Then the
 * reports about shown reminders are compared for each kind of start reason. The last tests run a
 * whole game, with a Phone that keeps its batch, and pause, resume or quit it.
 */
#include <gtest/gtest.h>

#include "IDeviceNotifications.h"
#include "LocalNotification.h"
#include "Notification.h"
#include "NotificationRemindersInitializer.h"
#include "NotificationServiceAnalytics.h"
#include "app/player/UserServices.h"
#include "app/services/TestGame.h"
#include "reminders/EventReminders.h"

namespace notifications {
namespace {

using namespace std::chrono;

// The text is read in the zone set at this moment, so the zone must be set before the call.
Moment At(const char* local) {
  const auto time = framework::StringConverter::ToDateTime(local).time;
  return FromLocalTime(time_point_cast<microseconds>(time));
}

// What a pass would hand on, as the player's clock shows it.
std::string Wanted(const Notification::Filter& filter = nullptr) {
  std::string wanted;
  // A time becomes its name, the day of the month and the hour: "a2822:59 " is a on the 28th at
  // 22:59. Names come in the registry's order, whatever their times.
  Notification::SetNotifications(filter, [&](const Notification& notification, Moment when) {
    wanted += notification.name + engine::LocalTime::Format(ToLocalTime(when), "dHH:mm ", "en");
  });
  return wanted;
}

struct RemindersTest : testing::Test {
  engine::TestWorld world;
  // Nine in the evening, a few hours before Riga's clocks go from three to four.
  RemindersTest() { SetTime("Europe/Riga", "2026-03-28T21:00:00"); }
  void SetTime(const std::string& zone, const char* local) {
    // The zone goes first, as At needs it on the next line to turn the local time into a moment.
    engine::LocalTime::SetZone(zone);
    world.SetUtc(double(At(local).time_since_epoch().count()));
  }
};

TEST_F(RemindersTest, ThoseOfTheNightWaitForTheMorning) {
  // The night lasts from 23:00 to 7:00, and what comes within 45 minutes from now is left alone.
  const IScheduler night = NightScheduler(23, 7, 45);
  struct Case {
    const char *time, *moved;
  };
  // In this night the clocks go forward.
  for (const auto& [time, moved] : {Case{"2026-03-28T22:59:00", "a2822:59 "},
                                    {"2026-03-28T23:30:00", "a2907:00 "},
                                    {"2026-03-29T02:00:00", "a2907:00 "},
                                    {"2026-03-29T06:59:00", "a2907:00 "},
                                    {"2026-03-29T07:30:00", "a2907:30 "}}) {
    // The update replaces the time that the case before left behind, so there is one time again.
    Notification::UpdateNotificationTime("a", {At(time)});
    Notification::ApplyScheduler(night);
    EXPECT_EQ(Wanted(), moved) << time;
  }
  // The clock shows ten hours more, but one of them is skipped in this night.
  EXPECT_EQ(At("2026-03-29T07:00:00") - Now(), 9h);

  // An exact time stays where it is, even in the middle of the night.
  Notification::UpdateNotificationExactTime("a", {At("2026-03-29T02:00:00")});
  Notification::ApplyScheduler(night);
  EXPECT_EQ(Wanted(), "a2902:00 ");
  // Who has just left at night is still awake.
  SetTime("Europe/Riga", "2026-03-29T01:00:00");
  // Half an hour from now lies within the 45 minutes, so it isn't moved.
  Notification::UpdateNotificationTime("a", {At("2026-03-29T01:30:00")});
  Notification::ApplyScheduler(night);
  EXPECT_EQ(Wanted(), "a2901:30 ");
}

TEST_F(RemindersTest, KeepADistance) {
  Notification::UpdateNotificationTime("a", {At("2026-03-28T20:00:00"), At("2026-03-28T21:05:00")});
  Notification::UpdateNotificationExactTime("b", {At("2026-03-28T21:20:00")});
  Notification::UpdateNotificationTime("c", {At("2026-03-28T21:25:00")});
  Notification::UpdateNotificationExpireTime("c", At("2026-03-28T21:35:00"));
  // The overdue 20:00 becomes 21:00, which is now, and 21:05 becomes 21:15. The exact 21:20 stays,
  // though only five minutes follow 21:15, and c must then wait until 21:35, the very moment it
  // expires.
  Notification::ApplyScheduler(SplitSameTimeNotifScheduler(15min));
  EXPECT_EQ(Wanted(), "a2821:00 a2821:15 b2821:20 c2821:35 ");
  // No scheduler runs again: c still stands at 21:35, now a minute too late, and is left out.
  Notification::UpdateNotificationExpireTime("c", At("2026-03-28T21:34:00"));
  EXPECT_EQ(Wanted(), "a2821:00 a2821:15 b2821:20 ");
}

TEST_F(RemindersTest, TheFirstDayBringsTwoAtMost) {
  Notification::UpdateNotificationTime("a", {At("2026-03-28T23:00:00"), At("2026-03-31T20:00:00")});
  Notification::UpdateNotificationTime("b", {At("2026-03-28T22:30:00")});
  Notification::UpdateNotificationExactTime("c", {At("2026-03-28T22:15:00")});
  Notification::UpdateNotificationTime("d", {At("2026-03-28T22:00:00")});
  // Of the movable times in the first 24 hours, 22:00 and 22:30 are the first two, so 23:00 goes.
  // The exact 22:15 takes no place among them, and the 31st lies beyond that day.
  EXPECT_EQ(Wanted(LimitNotificationsAtFirstDay), "a3120:00 b2822:30 c2822:15 d2822:00 ");
  EXPECT_EQ(Wanted(), "a2823:00 a3120:00 b2822:30 c2822:15 d2822:00 ") << "the next pass begins anew";
}

TEST_F(RemindersTest, EventsCallBeforeTheirEnd) {
  constexpr int64_t hour = 3600;
  // The event ends at 03:00 on the 31st, and a comes three hours earlier. The times of b are 24
  // and 48 hours from now, which is 22:00 and no longer 21:00 on the new clock.
  EventReminders::InstallExpireReminder("a", 53 * hour);
  EventReminders::InstallInProgressReminder("b", 53 * hour);
  EXPECT_EQ(Wanted(), "a3100:00 b2922:00 b3022:00 ") << "the clocks go forward in between";
  // An event that is over, or has less than a day left, also takes back the reminder installed
  // before.
  EventReminders::InstallExpireReminder("a", 0);
  EventReminders::InstallInProgressReminder("b", 23 * hour);
  EXPECT_EQ(Wanted(), "");
}

TEST_F(RemindersTest, WhatIsLateDoesntComeAsThePlayerLeaves) {
  using namespace EventReminders;
  // Three hours before the end was 3800 seconds ago. Exact is past already, InTime may not be
  // moved to now, and Ahead isn't even entered.
  InstallExpireReminder("exact", 7000, 3h, Timing::Exact);
  InstallExpireReminder("inTime", 7000, 3h, Timing::InTime);
  InstallExpireReminder("ahead", 7000, 3h, Timing::Ahead);
  // Both want 22:00. The first gets it, and the other can move on to 22:15.
  InstallExpireReminder("soon", 7200, 1h, Timing::InTime);
  InstallExpireReminder("beside", 7200, 1h, Timing::Ahead);
  // It gets 21:15 and not 21:00, because inTime was moved to 21:00 in the same pass before it was
  // dropped as late.
  Notification::UpdateNotificationTime("movable", {Now() - 30min});
  Notification::ApplyScheduler(SplitSameTimeNotifScheduler(15min));
  EXPECT_EQ(Wanted(), "soon2822:00 beside2822:15 movable2821:15 ");
}

// Writes the calls down in their order, so a test can compare them as one text.
struct Services : ILocalNotificationsServices {
  void GetLocalNotificationsConfig(std::function<void(std::shared_ptr<ILocalNotificationConfig>)>,
                                   std::function<void(const std::string&)>) override {}
  void SendNotificationShown(const std::vector<NotificationShown>& all) override {
    for (const auto& one : all) log += "shown" + std::to_string(one.id) + " ";
  }
  void SendRespondToLocalNotification(int id, int seconds) override {
    log += "local" + std::to_string(id) + "after" + std::to_string(seconds);
  }
  void SendRespondToServerNotification(int id) override { log += "server" + std::to_string(id); }
  void SendDidNotRespondOnNotification() override { log += "none"; }
  std::string log;
};

TEST_F(RemindersTest, TheServerHearsWhatBecameOfThem) {
  const std::vector<NotificationShown> notifications{{5, "a", 600, "A", "Come"}, {7, "b", -60, "B", "Back"}};
  // The two texts leave a gap for the status of the first notification, the only part of them that
  // differs between the cases.
  const std::string a = R"([{"type":"client","title":"A","message":"Come","status":)";
  const std::string b =
      R"(,"timeFromShowed":600,"id_external":"5"},{"type":"client","title":"B","message":"Back","status":-1,"timeFromShowed":-60,"id_external":"7"})";
  struct Case {
    std::optional<int> reason;
    std::string log, pack;
  };
  // No reason, one from the list and one that isn't in it. The second notification is still
  // planned, so it is in each pack but never among the shown.
  for (const auto& [reason, log, pack] :
       {Case{{}, "shown5 none", a + "0" + b + "]"},
        {5, "shown5 local5after600", a + "1" + b + "]"},
        {42, "shown5 server42",
         a + "0" + b + R"(,{"type":"server","status":1,"timeFromShowed":0,"id_external":42}])"}}) {
    Services services;
    NotificationServiceAnalytics::Report(services, notifications, reason);
    EXPECT_EQ(services.log, log);
    EXPECT_EQ(NotificationServiceAnalytics::MakePack(notifications, reason).ToString(), pack);
  }
}

// A phone that only keeps what it is given.
struct Phone : IDeviceNotifications {
  void SetAlarmNotificationsFromJsonArr(const std::string& text) override { batch = text; }
  void CancelAlarmNotificationsAll() override { batch.clear(); }
  int GetStartReasonNotificationId() override { return reason; }
  void ClearStartReasonNotificationId() override { reason = noReason; }
  bool CheckPermission() override { return isAllowed; }

  std::string batch;
  int reason = noReason;
  bool isAllowed = true;
};

struct RemindersInGameTest : testing::Test {
  const backend::Server server;
  std::shared_ptr<Phone> phone = std::make_shared<Phone>();
  std::optional<app::TestGame> game;

  void Start() {
    game.reset();
    game.emplace(server);
    game->world.SetUtc(1'767'614'400);  // noon
    engine::LocalTime::SetZone("UTC");
    IDeviceNotifications::SetCurrent(phone);
    game->world.Pass(1);
  }
  bool IsPlanned(const std::string& text) const { return phone->batch.contains(text); }
};

TEST_F(RemindersInGameTest, GoToThePhoneWhileThePlayerIsAway) {
  Start();
  game->world.Pause(true);
  EXPECT_TRUE(IsPlanned("Try it once more?") || IsPlanned("All is ready now")) << phone->batch;
  // The backslashes belong to the batch: its entries are JSON written as text inside JSON.
  EXPECT_TRUE(IsPlanned(R"(\"delay\":3600)")) << phone->batch;
  game->world.Pause(false);
  EXPECT_EQ(phone->batch, "");

  Notification::UpdateNotificationExactTime("hourly_bonus_reminder", {Now() + 90s});
  game->world.Pause(true);
  EXPECT_FALSE(IsPlanned("gift")) << "its text needs the number of coins";
  game->world.Pause(false);
  // The time entered above is still in the registry. With the number there as well, the text can
  // be made, and 1500 is written as "1,500".
  Notification::UpdateNotificationContext("hourly_bonus_reminder", "hourly_bonus", int64_t(1500));
  game->world.Pause(true);
  EXPECT_TRUE(IsPlanned("1,500 coins wait")) << phone->batch;
  // With an empty registry, handing over again at Quit would lose this text. The batch of the
  // pause has to stay.
  Notification::Clear();
  game->world.Quit();
  EXPECT_TRUE(IsPlanned("1,500 coins wait")) << "The player had left before the phone ended the game";
}

TEST_F(RemindersInGameTest, NeedThePlayersLeave) {
  phone->isAllowed = false;
  Start();
  game->world.Pause(true);
  EXPECT_EQ(phone->batch, "");
}

TEST_F(RemindersInGameTest, HaveStatisticsThatAServiceTakes) {
  Start();
  engine::Tasks tasks;
  // Called directly, since SendAll would only log the pack in a build for testers.
  tasks.Run(NotificationServiceSender::PostDataTo(server.Url() + "/notify/stat?v=1", "[]"));
  game->world.Pass(1);
  EXPECT_EQ(game->world.TakeErrors(), "");
  // This address answers, but not with the status "success", and that must be logged.
  tasks.Run(NotificationServiceSender::PostDataTo(server.Url() + "/ping?v=1", "[]"));
  game->world.Pass(1);
  EXPECT_TRUE(game->world.TakeErrors().starts_with("[NotificationServiceSender]"));
}

TEST_F(RemindersInGameTest, AreTakenBackAtTheNextStart) {
  Start();
  game->world.Quit();
  const size_t count = LocalNotification::Notifications().size();
  EXPECT_GT(count, 0u);
  game.reset();
  // The list outlives the game that filled it. The new game empties it only once its time runs.
  game.emplace(server);
  EXPECT_EQ(LocalNotification::Notifications().size(), count) << "until the game has taken note of them";
  game->world.Pass(1);
  EXPECT_EQ(LocalNotification::Notifications().size(), 0u);
}

}  // namespace
}  // namespace notifications
