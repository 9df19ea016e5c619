/*
 * Plays the toy event through a Server and its client, and compares the player's money with a
 * total kept by hand. The first test goes from no parts to the chest. The others set a
 * half-finished state with server.Switch and check what is paid without any claim.
 */
#include <gtest/gtest.h>

#include "../TestClient.h"

namespace backend {
namespace {

struct GatchaTest : testing::Test {
  Server server{{.seed = 1}};
  TestClient client{server.Url()};

  GatchaTest() {
    client.Enter();
    server.Switch("set events.gatcha 86400");
  }
  Json Ask(const std::string& deed, const Json& arguments = Json::Object()) {
    return client.Ask("eventGatcha." + deed, arguments)["config"];
  }
  // A refused claim brings no config, so the result is null.
  Json Claim(int64_t id) { return Ask("claimReward", Json::Object{{"idPuzzle", id}}); }
  int64_t Money() { return client.Ask("user.profile")["money"].Integer(); }
};

TEST_F(GatchaTest, PurchasesBringAllPartsAndEachRewardOnce) {
  const int64_t coinsOfPack = 130'000;
  int64_t coins = Money(), turns = 0;
  for (Json state = Ask("configuration"); !state["isWin"].Truth(); ++turns) {
    ASSERT_LT(turns, 100);
    client.Buy("gatcha_1");
    coins += coinsOfPack;
    // Read before claimSpin, which drops the turn. 0 is a blank turn and passes; -1 would mean
    // that none waits.
    const int64_t won = Ask("configuration")["fortuneWheel"]["resultSpin"].Integer(-1);
    ASSERT_GE(won, 0);
    const Json before = state;
    state = Ask("claimSpin");
    EXPECT_EQ(state["fortuneWheel"]["resultSpin"], -1);
    EXPECT_EQ(Ask("claimSpin"), state) << "that turn was taken";
    for (size_t i = 0; i < 3; ++i) {
      const Json puzzle = state["puzzles"].Items()[i];
      const int64_t id = puzzle["idPuzzle"].Integer(), progress = puzzle["progress"].Integer();
      EXPECT_EQ(progress - before["puzzles"].Items()[i]["progress"].Integer(), id == won ? 1 : 0);
      EXPECT_LE(progress, puzzle["goal"].Integer());
      // The state was read before the claims below, so a toy that has just become full is due: the
      // first claim pays, the second is refused.
      const bool isDue = progress == puzzle["goal"].Integer() && !puzzle["isClaimed"].Truth();
      if (isDue) coins += puzzle["rewardMoney"].Integer();
      EXPECT_EQ(Claim(id).IsNull(), !isDue);
      EXPECT_TRUE(Claim(id).IsNull()) << "once";
    }
    state = Ask("configuration");
    EXPECT_EQ(Money(), coins);
  }
  EXPECT_EQ(Claim(0)["isClaimed"], true);
  EXPECT_TRUE(Claim(0).IsNull());
  EXPECT_EQ(Money(), coins + 1'000'000);
}

// What waits is the player's: turns that they haven't seen, and toys that they haven't taken.
TEST_F(GatchaTest, TheEndPaysWhatIsFull) {
  Ask("configuration");
  const int64_t coins = Money();
  server.Switch("set running.gatcha.parts.boat 1");
  // This unseen turn is the boat's second part of two, so the boat pays; the train has 2 of 3 and
  // doesn't.
  server.Switch("set running.gatcha.spins [1]");
  server.Switch("set running.gatcha.parts.train 2");
  server.Switch("set events.gatcha 0");
  EXPECT_EQ(Money(), coins + 50'000);
  client.Buy("gatcha_1");
  EXPECT_EQ(Money(), coins + 50'000 + 130'000) << "paid late";
}

// One in four is blank, whenever it comes.
TEST_F(GatchaTest, ATurnThatIsConfirmedAfterTheEndWinsAllTheSame) {
  Ask("configuration");
  server.Switch(R"(set running.gatcha.parts {"boat":1,"train":3,"duck":4})");
  server.Switch(R"(set running.gatcha.claimed {"boat":false,"train":true,"duck":true})");
  const int64_t before = Money();
  client.time = "2026-05-02T12:00:01.0000000+02:00";
  int64_t coins = before;
  // Only the boat lacks a part, so the first turn that isn't blank completes everything, and the
  // money runs ahead of the packs' coins.
  for (int turn = 0; turn < 20 && Money() == coins; ++turn) {
    client.Buy("gatcha_1");
    coins += 130'000;
  }
  EXPECT_EQ(Money(), coins + 50'000 + 1'000'000) << "the boat and the chest";
}

}  // namespace
}  // namespace backend
