/*
 * Runs the commands over a connection whose answers are given by hand, and sends one report to a
 * test server over HTTP. Callbacks write to a log, so the tests see which callers were told, and
 * when.
 */
#include "DevicePushToken.h"
#include "GetLocalNotificationsConfigCommand.h"
#include "SetDevicePushTokenCommand.h"
#include "app/connection/CommandsTest.h"
#include "app/connection/TestServer.h"
#include "app/player/UserInfo.h"
#include "engine/platform/Http.h"
#include "framework/analytics/AnalyticsServices.h"
#include "framework/backend/NetworkService.h"

namespace notifications {

using namespace app;

namespace {

struct ReminderCommandsTest : CommandsTest {};

TEST_F(ReminderCommandsTest, APushTokenIsSentUntilItArrives) {
  SetDevicePushTokenCommand command(connection);
  const auto send = [&](const std::string& token) {
    command.SetDevicePushToken(token, Note("ok"), Note("failed"));
  };
  // Nothing has been sent yet, so the empty token equals the last one and succeeds without a call.
  send("");
  EXPECT_EQ(std::exchange(log, ""), "ok ");
  send("a");
  // The same token joins the request that is still unanswered: one call, and later two failures.
  send("a");
  EXPECT_EQ(connection.calls.size(), 1u);
  EXPECT_EQ(log, "");
  connection.Answer("offline");
  EXPECT_EQ(std::exchange(log, ""), "failed failed ");
  // The failure made the command forget the token, so it goes out once more. After the answer the
  // same token succeeds without a call.
  send("a");
  connection.Answer("{}");
  send("a");
  EXPECT_EQ(connection.calls.size(), 2u);
  EXPECT_EQ(log, "ok ok ");

  framework::AnalyticsServices::Current().pushToken = "a";
  UserInfo user("u1", "token");
  const DevicePushToken push(command, user);
  EXPECT_EQ(connection.calls.size(), 2u);
  std::vector<engine::TaskHandle> loads;
  user.OnAccountChanged.Fire(loads);
  EXPECT_EQ(connection.calls.size(), 3u) << "the server has none for the next player";
}

TEST_F(ReminderCommandsTest, RemindersNeedTheirType) {
  GetLocalNotificationsConfigCommand command(connection);
  std::shared_ptr<ILocalNotificationConfig> config;
  command.GetLocalNotificationsConfig(Keep(config), Note("failed"));
  // Blanks around the type are cut off, and a missing title is no error.
  connection.Answer(R"({"notifications": [{"type": " bonus ", "id": 3, "message": "{coins} coins wait"}]})");
  EXPECT_EQ(config->notifications.at(0).type, "bonus");
  EXPECT_FALSE(config->notifications.at(0).title);

  // The first reply has no list, the second an entry without a type. Both fail and log the name of
  // what is missing.
  for (const auto* reply : {"{}", R"({"notifications": [{"id": 3}]})"}) {
    command.GetLocalNotificationsConfig(Note("ok"), Note("failed"));
    connection.Answer(reply);
  }
  EXPECT_EQ(log, "failed failed ");
  EXPECT_EQ(world.TakeErrors(), "notifications\ntype\n");
}

TEST(NotificationStatisticsTest, TellWhenAReminderWasShown) {
  TestServer server;
  engine::TestWorld world;
  engine::Http::UseGameTime(true);
  world.SetUtc(1'777'629'600);
  framework::NetworkService::Init(framework::BackendProviderEngine(), server.Url(), 15000);
  framework::NetworkService::SetupSessionIdentifier("s1");
  TestConnection connection;
  // The clock stands at 10:00:00, so what was shown 90 seconds ago has the time 09:58:30.
  GetLocalNotificationsConfigCommand(connection).SendNotificationShown({{7, "bonus", 90}});
  world.Pass(6);
  const auto commands = server.Take();
  ASSERT_EQ(commands.size(), 1u);
  EXPECT_EQ(commands[0].GetObject("data").ToString(),
            R"({"data":[{"id":7,"type":"bonus","time":"2026-05-01 09:58:30"}]})");
}

}  // namespace
}  // namespace notifications
