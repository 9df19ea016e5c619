#include <gmock/gmock.h>

#include "SystemConfiguration.h"
#include "app/connection/TestConnection.h"
#include "app/connection/TestServer.h"
#include "app/features/CrossPromoCommands.h"
#include "app/features/DeepLinkTrack.h"
#include "app/features/GetLocalNotificationsConfigCommand.h"
#include "app/features/NewsCommands.h"
#include "app/features/SetDevicePushTokenCommand.h"
#include "app/features/VideoAdCommands.h"
#include "engine/TestWorld.h"
#include "engine/platform/Http.h"
#include "framework/backend/NetworkService.h"
#include "framework/values/Errors.h"

namespace app {
namespace {

using framework::JsonObject;

struct StartCommandsTest : testing::Test {
  engine::TestWorld world;
  TestConnection connection;
  std::string log;

  auto Note(std::string word) {
    return [this, word](const auto&...) { log += word + " "; };
  }
  template <class T>
  auto Keep(T& place) {
    return [&place](const T& value) { place = value; };
  }
  std::string ArgsAsText() const { return connection.calls.back().args.ToString(); }
};

TEST_F(StartCommandsTest, NewsOfUnknownKindsAreLeftOut) {
  GetNewsCommand command(connection);
  NewsInfo::Link news;
  command.GetNews(Keep(news), nullptr);
  connection.Answer(R"({"showWindow": false, "news": [{"action": "news", "text": "New slot"},
                        {"action": "party"}, {"action": "force_update", "image": "up.png"}]})");
  ASSERT_EQ(news->items.size(), 2u);
  EXPECT_FALSE(news->canAutoShowWindow);
  EXPECT_EQ(news->items[0]->text, "New slot");
  EXPECT_TRUE(news->items[0]->closeWindowOnButton);
  EXPECT_EQ(news->items[1]->type, NewsItemType::ForceUpdate);
  EXPECT_FALSE(news->items[1]->closeWindowOnButton);

  command.GetNews(Keep(news), nullptr);
  connection.Answer(R"({"news": []})");
  EXPECT_EQ(news, nullptr);
}

TEST_F(StartCommandsTest, ALinkNamesItsPromo) {
  using Token = std::optional<std::string>;
  EXPECT_EQ(DeepLinkTrack::TokenOf("velmoraslots://promo/spring%20sale/"), Token("spring sale"));
  EXPECT_EQ(DeepLinkTrack::TokenOf("https://example.org/a/b?c=d"), Token("a/b"));
  EXPECT_EQ(DeepLinkTrack::TokenOf("velmoraslots://promo"), Token(""));
  EXPECT_EQ(DeepLinkTrack::TokenOf(""), Token());

  DeepLinkTrack command(connection);
  EXPECT_THROW(command.Track("no link", nullptr, nullptr), framework::FormatError);
  EXPECT_TRUE(connection.calls.empty());

  Bonus::Link bonus;
  command.Track("velmoraslots://promo/x", Keep(bonus), nullptr);
  EXPECT_EQ(ArgsAsText(), R"({"token":"x","url":"velmoraslots://promo/x","v2":true})");
  connection.Answer(R"({"error": "Used already"})");
  EXPECT_EQ(bonus->error, "Used already");
  command.Track("", Keep(bonus), nullptr);
  EXPECT_EQ(ArgsAsText(), R"({"token":null,"url":"","v2":true})");
  connection.Answer("{}");
  EXPECT_EQ(bonus, nullptr);
}

TEST_F(StartCommandsTest, APushTokenIsSentUntilItArrives) {
  SetDevicePushTokenCommand command(connection);
  const auto send = [&](const std::string& token) {
    command.SetDevicePushToken(token, Note("ok"), Note("failed"));
  };
  send("");
  EXPECT_EQ(std::exchange(log, ""), "ok ");
  send("a");
  send("a");
  EXPECT_EQ(connection.calls.size(), 1u);
  EXPECT_EQ(log, "");
  connection.Answer("offline");
  EXPECT_EQ(std::exchange(log, ""), "failed failed ");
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

TEST_F(StartCommandsTest, ValuesThatCannotBeReadAreAsGoodAsMissing) {
  SystemConfiguration command(connection, "3.1");
  std::shared_ptr<ISystemConfigurationInfo> info;
  command.GetSystemConfiguration(Keep(info), nullptr);
  EXPECT_EQ(connection.calls.back().args.GetString("version"), "3.1");
  connection.Answer(R"({"cache.size": "big", "webrequest.timeout": 20, "assets.url": null})");
  EXPECT_EQ(info->GetInt64("cache.size", 512), 512);
  EXPECT_EQ(info->GetInt32("webrequest.timeout", 10), 20);
  EXPECT_EQ(info->GetString("assets.url", "here"), "here");
  EXPECT_TRUE(info->GetBool("cache.compressionEnabled", true));
  world.TakeErrors();
}

TEST_F(StartCommandsTest, AdsTellTheirOutcome) {
  VideoAdCommands command(connection);
  AdConfig::Link config;
  command.GetAdConfig(Keep(config), Note("failed"));
  connection.Answer(R"({"id": "7", "config": {"unusedShow": 2, "points": [{"show": 1, "money": 5000000000}],
                        "providers": ["AdMob:1"], "providersInterstitial": []}})");
  EXPECT_EQ(config->checkPoints.at(0).money, 5'000'000'000);
  EXPECT_EQ(config->id, "7");

  command.AdTrack(AdTrackType::Start, Note("tracked"), "bank", "AdMob", "", Note("failed"));
  EXPECT_EQ(ArgsAsText(), R"({"add":0,"start":1,"complete":0,"source":"bank","provider":"AdMob","id":""})");
  connection.Answer("offline");
  command.ClaimReward(Note("claimed"), Note("failed"));
  connection.Answer("{}");
  EXPECT_EQ(log, "failed failed ");
  EXPECT_EQ(world.TakeErrors(), "The reply has no configuration of ads\n");
}

TEST(NotificationStatisticsTest, TellWhenAReminderWasShown) {
  TestServer server;
  engine::TestWorld world;
  engine::Http::UseGameTime(true);
  world.SetUtc(1'777'629'600);
  framework::NetworkService::Init(framework::BackendProviderEngine(), server.Url(), 15000);
  framework::NetworkService::SetupSessionIdentifier("s1");
  TestConnection connection;
  GetLocalNotificationsConfigCommand(connection).SendNotificationShown({{7, "bonus", 90}});
  world.Pass(6);
  const auto commands = server.Take();
  ASSERT_EQ(commands.size(), 1u);
  EXPECT_EQ(commands[0].GetObject("data").ToString(),
            R"({"data":[{"id":7,"type":"bonus","time":"2026-05-01 09:58:30"}]})");
}

TEST_F(StartCommandsTest, RemindersNeedTheirType) {
  GetLocalNotificationsConfigCommand command(connection);
  std::shared_ptr<ILocalNotificationConfig> config;
  command.GetLocalNotificationsConfig(Keep(config), Note("failed"));
  connection.Answer(R"({"notifications": [{"type": " bonus ", "id": 3, "message": "{coins} coins wait"}]})");
  EXPECT_EQ(config->notifications.at(0).type, "bonus");
  EXPECT_FALSE(config->notifications.at(0).title);

  for (const auto* reply : {"{}", R"({"notifications": [{"id": 3}]})"}) {
    command.GetLocalNotificationsConfig(Note("ok"), Note("failed"));
    connection.Answer(reply);
  }
  EXPECT_EQ(log, "failed failed ");
  EXPECT_EQ(world.TakeErrors(), "notifications\ntype\n");
}

}  // namespace
}  // namespace app
