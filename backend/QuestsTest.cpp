#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "TestClient.h"

namespace backend {
namespace {

// A player on the road of a journey, who has coins enough for all of it.
struct QuestsTest : testing::Test {
  Server server{{.seed = 1}};
  TestClient client{server.Url()};

  QuestsTest() {
    client.Enter();
    server.Switch("set money 100000000");
    server.Switch("set exp 1000000");
  }
  void Begin(int journey) {
    server.Switch("set journeys " + std::to_string(journey));
    server.Switch("set events.journey 3600");
  }
  Json Road() { return client.Ask("eventQuest.configuration")["configuration"]; }
  Json Current() {
    const Json road = Road();
    return road["quests"].Items().at(size_t(road["level"].Integer()) - 1);
  }
  int64_t Money() { return client.Ask("user.profile")["money"].Integer(); }

  // The commands of a slot, with the number of the quest.
  Json Ask(const std::string& command, const Json& quest, Json::Object more = {}) {
    more["slot"] = quest["slot"];
    more["quest_id"] = quest["id"];
    more["token"] = client.slotToken;
    return client.Ask(command, more);
  }
  Json Open(const Json& quest) {
    const Json reply = Ask("slot.configuration", quest);
    client.slotToken = reply["token"].Text();
    return reply;
  }
  Json Spin(const Json& quest) { return Ask("slot.spin", quest, {{"bet", quest["recommendedBet"]}}); }

  static bool HasFailed(const Json& reply) {
    return std::ranges::any_of(reply["notifications"].Items(),
                               [](const Json& news) { return news["type"] == "questFailedForEvent"; });
  }

  // Spins, and plays the bonus games, until the quest is done. Whoever runs out of spins begins anew.
  void Finish(const Json& quest) {
    constexpr int patience = 5000;
    const std::string &type = quest["type"].Text(), next = "next " + quest["slot"].Text();
    if (type.ends_with("freespins")) server.Switch(next + " free");
    if (type.ends_with("bonus_game")) server.Switch(next + " choice");
    Open(quest);
    for (int spins = 0; spins < patience; ++spins) {
      Json reply = Spin(quest);
      ASSERT_EQ(reply["questProgress"]["progress"].Items().size(), reply["spins"].Items().size());
      bool isFinished = reply["questProgress"]["finished"].Truth();
      bool isInGame = !reply["choices"]["bonusGame"].IsNull();
      if (HasFailed(reply)) Open(quest);
      while (!isFinished && isInGame) {
        reply = Ask("slot.choose", quest, {{"key", "bonusGame"}, {"value", 0}});
        isFinished = reply["questProgress"]["finished"].Truth();
        isInGame = !Open(quest)["state"]["choices"]["bonusGame"].IsNull();
      }
      if (isFinished) return;
    }
    FAIL() << quest.Write();
  }
};

TEST_F(QuestsTest, EachKindCanBeFinishedAndEachRoadEndsWithAChest) {
  std::set<std::string> kinds;
  for (int journey = 0; journey < 4; ++journey) {
    Begin(journey);
    for (int level = 1; level <= 5; ++level) {
      const Json quest = Current();
      kinds.insert(quest["type"].Text());
      EXPECT_FALSE(quest["finished"].Truth());
      EXPECT_FALSE(Road()["canClaim"].Truth());
      Finish(quest);
      EXPECT_TRUE(Open(quest)["quest"]["finished"].Truth()) << "it can still be looked at";
    }
    EXPECT_TRUE(Road()["canClaim"].Truth());
    const int64_t before = Money(), chest = Road()["reward"]["money"].Integer();
    server.Switch("lose eventQuest.claimReward");
    client.Send("eventQuest.claimReward");
    server.Switch("ok");
    EXPECT_EQ(client.CodeOf("eventQuest.claimReward"), 0);
    EXPECT_EQ(Money(), before + chest) << "once";
    EXPECT_TRUE(Road().IsNull());
  }
  EXPECT_EQ(kinds.size(), 20u);
}

TEST_F(QuestsTest, TheRewardComesWithTheSpinThatEndsTheQuest) {
  Begin(0);
  const Json quest = Current();
  Open(quest);
  server.Switch("set running.journey.quests.1.progress 11");
  server.Switch("next Starter lose lose");
  const int64_t cost = quest["recommendedBet"].Integer() * 10, before = Money();
  const int64_t reward = quest["reward"]["money"].Integer();
  EXPECT_EQ(Spin(quest)["user"]["money"].Integer(), before - cost + reward);
  EXPECT_EQ(Spin(quest)["user"]["money"].Integer(), before - 2 * cost + reward) << "once";
}

// The second quest has to be done in so many spins.
TEST_F(QuestsTest, WhoeverRunsOutOfSpinsIsOfferedMoreOrBeginsAnew) {
  Begin(0);
  Road();
  server.Switch("set running.journey.level 2");
  server.Switch("set running.journey.quests.2.state.spinsLeft 2");
  server.Switch("set running.journey.quests.2.progress 5");
  server.Switch("set running.journey.quests.2.goal 1000000000");
  const Json quest = Current();
  Open(quest);
  server.Switch("next Aqua lose free");
  EXPECT_FALSE(HasFailed(Spin(quest)));
  Json reply = Spin(quest);
  EXPECT_EQ(reply["questProgress"]["state"]["spinsLeft"].Integer(), 0);
  EXPECT_FALSE(HasFailed(reply)) << "free spins are still to come";
  for (int spins = 0; !HasFailed(reply) && spins < 100; ++spins) {
    ASSERT_GT(reply["freeSpinsLeft"].Integer(), 0);
    EXPECT_GT(Open(quest)["quest"]["progress"].Integer(), 0) << "a restart in the middle changes nothing";
    reply = Spin(quest);
  }
  EXPECT_TRUE(HasFailed(reply));
  const Json begun = Open(quest)["quest"];
  EXPECT_EQ(begun["progress"].Integer(), 0);
  EXPECT_EQ(begun["state"]["spinsLeft"], begun["state"]["spinsLimit"]);
}

TEST_F(QuestsTest, ChainsBreakAndPortalsAreHitWhereLinesWin) {
  Begin(0);
  Road();
  server.Switch("set running.journey.level 3");
  const Json quest = Current();
  Open(quest);
  int64_t broken = 0;
  for (int spins = 0; spins < 20 && broken < 6; ++spins) {
    const Json reply = Spin(quest);
    int64_t left = 0;
    for (const Json& chain : reply["questProgress"]["state"]["chains"].Items())
      left += chain["count"].Integer();
    const int64_t now = reply["questProgress"]["progress"].Items().back().Integer();
    EXPECT_EQ(left, 6 - now);
    if (now > broken) EXPECT_FALSE(reply["spins"].Items()[0]["sequences"].Items().empty());
    broken = now;
  }
  EXPECT_GT(broken, 0);
}

}  // namespace
}  // namespace backend
