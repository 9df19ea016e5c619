/*
 * Plays the journey through a client against a running server. The tests move the client's clock
 * and write into the player's record with Switch to reach states that would take many spins, then
 * compare replies and money.
 */
#include <gtest/gtest.h>

#include "../TestClient.h"

namespace backend {
namespace {

struct JourneyTest : testing::Test {
  Server server{{.seed = 1, .hasCalendar = true, .hasTesters = true}};
  TestClient client{server.Url()};

  JourneyTest() {
    client.Enter();
    server.Switch("set level 8");
  }
  int64_t Money() { return client.Ask("user.profile")["money"].Integer(); }
};

// The next journey begins nine days after this one.
TEST_F(JourneyTest, AChestThatNobodyOpenedWaitsThroughTheNextJourney) {
  const Json chest = client.Ask("eventQuest.configuration")["configuration"]["reward"];
  EXPECT_GT(chest["money"].Integer(), 0);
  server.Switch("set running.journey.quests.5.finished true");
  client.time = "2026-05-15T12:00:00Z";
  const int64_t before = Money();
  // The first request pays the old chest and shows it, the second brings no reward. The money is
  // the same after both, which proves that it was paid once.
  for (const Json& expected : {chest, Json()}) {
    const Json reply = client.Ask("eventQuest.configuration");
    EXPECT_EQ(reply["reward"], expected);
    EXPECT_EQ(reply["configuration"]["canClaim"], false);
    EXPECT_EQ(Money(), before + chest["money"].Integer());
  }
}

// It can be played from level 7 on.
TEST_F(JourneyTest, TheLastLevelsBeforeItTellHowFarItIs) {
  const auto levelsLeft = [&](const char* exp) {
    // Sets the experience just below a new level, so that one spin crosses it.
    server.Switch(std::string("set exp ") + exp);
    const Json reply = client.Spin();
    for (const Json& news : reply["notifications"].Items())
      if (news["type"] == "levelUp") return news["nextEventQuest"]["deltaLevel"];
    return Json("no new level");
  };
  EXPECT_EQ(levelsLeft("95"), Json()) << "far away";
  // The spin brings level 5, two short of 7.
  EXPECT_EQ(levelsLeft("2240"), 2);
  client.time = "2026-05-09T12:00:00Z";
  EXPECT_EQ(levelsLeft("2240"), Json()) << "none is on its way";
}

TEST_F(JourneyTest, SpinsThatWereBoughtAndNotPlayedComeBackInCoins) {
  client.Ask("eventQuest.configuration");
  server.Switch("set running.journey.level 2");
  // The second quest of the first road has a limit of spins; with none left, the ten bought ones
  // are all unplayed.
  server.Switch("set running.journey.quests.2.state.spinsLeft 0");
  client.Buy("journey_spins");
  server.Switch("set events.journey 0");
  constexpr int64_t reward = 400;  // for a spin at this level
  // Its answer is ignored: the request lets the server notice that the journey is over.
  Money();
  EXPECT_EQ(client.Ask("adminBonus.configuration")["adminBonus"]["money"], 10 * reward);
}

}  // namespace
}  // namespace backend
