/*
 * Checks that a reward comes once, however often it is asked for, whatever the client's clock
 * does, and whichever session or run of the server a payment comes through. Each case starts a
 * server of its own, brings the player into the wanted state with switches, and compares what they
 * have before and after. Days pass by setting client.time, which the next requests go by. Nothing
 * is carried from one server to another but in the restart test, where two runs share a state
 * folder.
 */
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
    // The setting is a path in the player's data and its new value, in one string.
    server.Switch("set " + setting);
    // Read after the switch, so that the difference holds just what the two requests bring.
    const int64_t before = MoneyOf(client);
    // A reward of 5000 that was paid each time would make a difference of 10000 here.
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
  // The time stays set on the client after the claim, so the invitation further down is sent on
  // the day of the claim before it.
  const auto claim = [&](const std::string& time) {
    client.time = time;
    return client.Ask("friends.claimReward")["reward"].Integer();
  };
  EXPECT_EQ(claim("2026-05-01T12:00:00Z"), 1000);
  // 23 hours and 59 minutes after the first claim it is still too early; a minute later the day is
  // full. A new calendar date isn't enough.
  EXPECT_EQ(claim("2026-05-02T11:59:00Z"), 0);
  EXPECT_EQ(claim("2026-05-02T12:00:00Z"), 1000);
  // Friend 12 stands twice in the list. The next claim brings 5000 in place of 1000.
  const Json invitation =
      Json::Object{{"network", "vk"}, {"from", "11"}, {"to", Json::Array{"12", "16", "12"}}};
  EXPECT_EQ(client.http.Post("/phone/invite", invitation.Write(), "application/json")->status, 200);
  EXPECT_EQ(claim("2026-05-03T12:00:00Z"), 5000);
}

// The clock was three days ahead for a while, and is right again.
TEST(PaidOnceTest, AnEventThatEndedTooEarlyGoesOnAndPaysNothingAgain) {
  // The event's name serves both "events." and "running."; the setting is put behind the latter.
  // An empty product means that nothing is bought.
  struct Case {
    std::string event, question, setting, product;
  };
  for (const auto& [event, question, setting, product] :
       std::vector<Case>{{"challenge", "eventChallenge.configuration", R"(task {"progress":9,"goal":9})", ""},
                         {"paidChallenge", "eventChallengePaid.configuration", "task.progress 1000000", ""},
                         {"gatcha", "eventGatcha.configuration", "spins [1,1]", ""},
                         {"scratch", "eventScratch.config", "chests 7", ""},
                         {"garden", "eventPlant.config", "coins 6000", ""},
                         {"treasureHunt", "eventTreasureHunt.config", "level.levelFinished true", ""},
                         {"holiday", "event.configuration", "level 2", "event_1"},
                         {"cashback", "cashBack.config", "isExplained true", "coins_1"},
                         {"journey", "eventQuest.configuration", "level 2", "journey_spins"},
                         {"football", "eventFootball.configuration", "isNew true", "bet_1"}}) {
    Server server{{.seed = 1}};
    TestClient client(server.Url());
    client.Enter();
    server.Switch("set level 10");
    server.Switch("set events." + event + " 86400");
    // Asked before the settings are made; football takes its match from this answer.
    const Json begin = client.Ask(question);
    server.Switch("set running." + event + "." + setting);
    // A case has room for one setting, and the challenge needs a second.
    if (event == "challenge") server.Switch("set running.challenge.step 1");
    if (event == "football") {
      // With no match at all, at() throws and the test fails here.
      const Json& match = begin["matches"].Items().at(0);
      client.Ask("eventFootball.makeBet",
                 Json::Object{{"id", match["id"]}, {"country", match["countries"].Items()[0]["name"]}});
    }
    if (!product.empty()) client.Buy(product);

    // All that the player has or can take.
    const auto wealth = [&] {
      // Coins that wait in the admin bonus or the cashback count like those in the purse, so
      // collecting them doesn't change the sum. Football results add one each, not their coins:
      // enough to show that something came or came twice.
      const Json cashback = client.Ask("cashBack.config")["config"];
      return MoneyOf(client) + client.Ask("adminBonus.configuration")["adminBonus"]["money"].Integer() +
             int64_t(client.Ask("eventFootball.configuration")["result"].Items().size()) +
             (cashback["canCollect"].Truth() ? cashback["money"].Integer() : 0);
    };
    const std::string today = client.time;
    // Taken while the event still runs, by today's clock.
    const int64_t before = wealth();
    client.time = "2026-05-04T12:00:00+02:00";
    const int64_t after = wealth();
    const Json over = client.Ask(question);
    EXPECT_GT(after, before) << event;
    client.time = today;
    // An answer equal to the one from the later day would mean that the event had stayed over.
    EXPECT_NE(client.Ask(question), over) << event;
    EXPECT_EQ(wealth(), after) << event;
    // Now the event ends for the second time, and what it paid at the first end mustn't come
    // again.
    server.Switch("set events." + event + " 0");
    EXPECT_EQ(wealth(), after) << event;
  }
}

TEST(PaidOnceTest, WhatIsPaidWhileAnotherDevicePlaysIsGiven) {
  Server server{{.seed = 1}};
  TestClient client(server.Url()), other(server.Url(), "other");
  client.Enter();
  // Both devices play as the same user. The session that starts last takes over, and the first
  // one's commands are then answered with 450.
  other.user = client.user;
  other.StartSession();
  const int64_t before = MoneyOf(other);
  // Bought through the session that has lost its place, yet the coins must reach the player.
  client.Buy("coins_1");
  EXPECT_EQ(client.CodeOf("user.profile"), 450);
  EXPECT_EQ(MoneyOf(other), before + 100'000);
}

// A seeded server draws the same again when it starts anew, but no two payments are one.
TEST(PaidOnceTest, WhoPaysBeforeAndAfterARestartHasBoth) {
  // The process number keeps test runs at the same time out of each other's folder.
  const std::string folder = testing::TempDir() + "PaidOnceTest." + std::to_string(getpid());
  Json user;
  // The number is also how many purchases the player has made by the end of the round: 110'000
  // coins after the first, 210'000 after the second. The server is gone before the next one opens
  // its files.
  for (const int payments : {1, 2}) {
    const Server server{{.state = folder + "/players", .seed = 1}};
    TestClient client(server.Url());
    client.user = user;
    // Null only in the first round; the second goes on with the user kept below.
    if (user.IsNull()) client.CreateUser();
    client.StartSession();
    client.Buy("coins_1");
    EXPECT_EQ(MoneyOf(client), 10'000 + payments * 100'000);
    user = client.user;
  }
  // Failed expectations don't end the test, so the folder is removed after them, too.
  std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace backend
