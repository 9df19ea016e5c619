#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "Server.h"
#include "TestClient.h"

namespace backend {
namespace {

int64_t MoneyOf(TestClient& client) { return client.Ask("user.profile")["money"].Integer(); }

// What brings coins for something that the player does once, or once a day.
TEST(PaidOnceTest, AskingAgainBringsNothing) {
  struct Case {
    std::string setting, command;
    Json arguments;
    int64_t coins;
  };
  const Json link = Json::Object{{"action", "link"}};
  for (const auto& [setting, command, arguments, coins] : std::vector<Case>{
           {"email.confirmed true", "email.reward", Json::Object(), 5000},
           {"email.confirmed false", "email.reward", Json::Object(), 0},
           {"joined false", "community.join", Json::Object(), 5000},
           {R"(crossPromo {"reward":1000})", "crossPromo.track", link, 1000},
           {"giftAtStart 0", "deepLink.track", Json::Object{{"token", "gift"}}, 1000},
           {"giftAtStart 0", "deepLink.track", Json::Object{{"token", "anything"}}, 0},
           {R"(friends.invited ["12"])", "friends.claimReward", Json::Object(), 0}}) {  // nobody is logged in
    Server server;
    TestClient client(server.Url());
    client.Enter();
    server.Switch("set " + setting);
    const int64_t before = MoneyOf(client);
    for (int i = 0; i < 2; ++i) client.Send(command, arguments);
    EXPECT_EQ(MoneyOf(client) - before, coins) << command << " after " << setting;
  }
}

TEST(PaidOnceTest, FriendsPayOnceADay) {
  Server server;
  TestClient client(server.Url());
  client.Enter();
  server.Switch(R"(set social {"vk":{"id":"11"}})");
  server.Switch(R"(set socials [{"network":"vk","isLoggedIn":true}])");
  const auto claim = [&](const std::string& time) {
    client.time = time;
    return client.Ask("friends.claimReward")["reward"].Integer();
  };
  EXPECT_EQ(claim("2026-05-01T12:00:00Z"), 1000);
  EXPECT_EQ(claim("2026-05-02T11:59:00Z"), 0);
  EXPECT_EQ(claim("2026-05-02T12:00:00Z"), 1000);
  const Json invitation =
      Json::Object{{"network", "vk"}, {"from", "11"}, {"to", Json::Array{"12", "16", "12"}}};
  EXPECT_EQ(client.http.Post("/phone/invite", invitation.Write(), "application/json")->status, 200);
  EXPECT_EQ(claim("2026-05-03T12:00:00Z"), 5000);
}

// A seeded server draws the same again when it starts anew, but no two payments are one.
TEST(PaidOnceTest, WhoPaysBeforeAndAfterARestartHasBoth) {
  const std::string folder = testing::TempDir() + "PaidOnceTest." + std::to_string(getpid());
  Json user;
  for (const int payments : {1, 2}) {
    const Server server{{.state = folder + "/players", .seed = 1}};
    TestClient client(server.Url());
    client.user = user;
    if (user.IsNull()) client.CreateUser();
    client.StartSession();
    client.Buy("coins_1");
    EXPECT_EQ(MoneyOf(client), 10'000 + payments * 100'000);
    user = client.user;
  }
  std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace backend
