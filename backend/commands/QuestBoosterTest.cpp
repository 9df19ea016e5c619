/*
 * Checks quest boosters from the client's side, through real commands to a server. A test sets up
 * the player's record with "set" switches, spins or buys, and then reads the progress of the quest
 * and the list of "questXp.config". The record outlives each request, so the order of the steps
 * counts: a map must exist before its quest can be changed.
 */
#include <gtest/gtest.h>

#include "../TestClient.h"

namespace backend {
namespace {

// Boosters count in Cobbleton alone; for another project BoostFor returns 1.
struct QuestBoosterTest : testing::Test {
  Server server{{.seed = 1, .project = Project::Cobbleton}};
  TestClient client{server.Url()};
  Json quest;

  QuestBoosterTest() {
    client.CreateUser();
    client.StartSession();
    server.Switch("set money 100000000");
  }
  Json Config() { return client.Ask("questXp.config", Json::Object{{"systemRequest", false}}); }
  // Asking is not passive: it turns waiting rewards into boosters and drops one that has run out.
  Json First() { return Config()["config"]["active"].Items().at(0); }
  int64_t Money() { return client.Ask("user.profile")["money"].Integer(); }

  // Begins a quest of this kind in the first slot, as testers do.
  void Begin(const std::string& type) {
    server.Switch("set isTester true");
    server.Switch("set map.quests.10.type " + type);
    quest = Json::Object{{"id", 10}, {"slot", "Starter"}};
    client.slotToken = Ask("x_slots.configuration", {{"initialRequest", true}})["token"].Text();
  }
  Json Ask(const std::string& command, Json::Object more = {}) {
    more["slot"] = "Starter";
    more["quest_id"] = 10;
    more["token"] = client.slotToken;
    return client.Ask(command, more);
  }
  // A lost spin wins nothing, so a quest that counts spins moves by the multiplier alone. The last
  // item is the newest progress.
  int64_t ProgressAfterSpin() {
    server.Switch("next Starter lose");
    return Ask("x_slots.spin", {{"bet", 1}})["questProgress"]["progress"].Items().back().Integer();
  }
};

TEST_F(QuestBoosterTest, StartsWithAPaidSpinAndCountsForItsTimeOnly) {
  client.Ask("x_slots.map");
  Begin("make_n_spins");
  server.Switch("set map.quests.10.goal 100");
  EXPECT_EQ(ProgressAfterSpin(), 1);
  // TakeRewards makes (600 + 59) / 60 = 10 whole minutes of it, so 600 seconds at 3. The next spin
  // then takes the progress from 1 to 1 + 3 = 4.
  server.Switch("set waitingBoosters.x3 600");
  EXPECT_FALSE(First()["start"].Truth());
  EXPECT_GT(First()["endIn"].Integer(), 0);
  EXPECT_EQ(ProgressAfterSpin(), 4);
  EXPECT_TRUE(First()["start"].Truth());
  EXPECT_EQ(First()["endIn"], 600);
  client.time = "2026-04-30T12:00:00.0000000+02:00";
  // Describe subtracts the present from "until", so 600 means that the end has moved back with the
  // clock.
  EXPECT_EQ(First()["endIn"], 600) << "though the clock was set back";
  client.time = "2026-05-01T12:11:00.0000000+02:00";
  EXPECT_EQ(ProgressAfterSpin(), 5);
  EXPECT_TRUE(Config()["config"]["active"].Items().empty());
}

// The answer that brings it may get lost.
TEST_F(QuestBoosterTest, ARewardIsThereWholeHoweverLateItIsSeen) {
  server.Switch("set events.treasureHunt 86400");
  client.Ask("eventTreasureHunt.config");
  server.Switch("set running.treasureHunt.level.levelFinished true");
  client.Ask("eventTreasureHunt.claimReward");
  client.time = "2026-05-01T20:00:00+02:00";
  EXPECT_FALSE(First()["start"].Truth());
  EXPECT_EQ(First()["duration"], 600);
}

TEST_F(QuestBoosterTest, WaitsWhereItWouldNotCount) {
  client.Ask("x_slots.map");
  Begin("make_n_spins_for_free");
  server.Switch("set waitingBoosters.x2 600");
  // BoostFor returns 1 for this type before it looks at the boosters, so none is started.
  EXPECT_EQ(ProgressAfterSpin(), 1);
  EXPECT_FALSE(First()["start"].Truth());
}

TEST_F(QuestBoosterTest, TwoSpinsThatWinLessDoNotLoseTwice) {
  client.Ask("x_slots.map");
  Begin("win_n_coins_for_2_spins");
  server.Switch("set map.quests.10.goal 1000000");
  server.Switch("set waitingBoosters.x2 600");
  server.Switch("set map.quests.10.state.coins 50");
  server.Switch("set map.quests.10.progress 80");
  // The sum of two spins falls from 80 to 50 + 0. Doubling that loss of 30 would leave 20.
  EXPECT_EQ(ProgressAfterSpin(), 50) << "what the last spin has won";
}

TEST_F(QuestBoosterTest, AFifthIslandBringsOneWhoseCoinsArePaidOnce) {
  // The spin ends the quest and leads to level 6, and the listener looks at the island just left:
  // 6 - 1 = 5.
  server.Switch("set level 5");
  const Json quest = client.Ask("x_slots.map")["quests"].Items().at(0);
  const Json slot = quest["slot"], id = quest["id"];
  const std::string path = "set map.quests." + std::to_string(id.Integer());
  server.Switch(path + ".type make_n_spins");
  server.Switch(path + ".goal 1");
  Json::Object visit{{"slot", slot}, {"quest_id", id}, {"initialRequest", true}};
  visit["token"] = client.Ask("x_slots.configuration", visit)["token"];
  visit["bet"] = 1;
  Json given;
  for (const Json& news : client.Ask("x_slots.spin", visit)["notifications"].Items())
    if (news["type"] == "questXp") given = news["new"];
  ASSERT_EQ(given["type"], "level");
  // Read after the spin, so that its cost and the quest's reward stay out of the comparison.
  const int64_t money = Money();
  for (int i = 0; i < 2; ++i) client.Ask("questXp.window", Json::Object{{"id", given["id"]}});
  EXPECT_EQ(Money(), money + given["reward"].Integer());
  EXPECT_TRUE(First()["wasWindow"].Truth());
}

TEST_F(QuestBoosterTest, PacksBringOneWhileTheOfferRuns) {
  client.Buy("coins_1");
  EXPECT_TRUE(Config()["config"]["active"].Items().empty());
  server.Switch("set events.questBooster 3600");
  // This must be the first request for the config after the offer begins, since it uses up the
  // window.
  EXPECT_TRUE(Config()["showEventPresentationWindow"].Truth());
  EXPECT_FALSE(Config()["showEventPresentationWindow"].Truth()) << "once for each offer";
  EXPECT_EQ(Config()["config"]["payment"]["endIn"], 3600);
  client.Buy("coins_1");
  EXPECT_EQ(Config()["config"]["active"].Items().size(), 1u) << "though the game tells of it twice";
  EXPECT_EQ(First()["type"], "payment");
}

}  // namespace
}  // namespace backend
