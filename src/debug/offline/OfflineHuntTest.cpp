/*
 * Tests the offline hunt and its mini games through the same commands that the client sends. The
 * fixture starts the hunt, sends a command, lets the world run a little and reads the reply that
 * has come in by then. The tests compare dug levels with the game's own reckoning, empty a board
 * by chests, and follow the lanterns spent on further tries.
 */
#include <gtest/gtest.h>

#include "app/connection/CommandReply.h"
#include "app/connection/ServerConnection.h"
#include "debug/OfflineServer.h"
#include "engine/TestWorld.h"
#include "events/treasure_hunt/TreasureHuntEventConfig.h"
#include "framework/values/Digest.h"

namespace debug {
namespace {

using namespace events::treasure_hunt;
using framework::JsonObject;

struct OfflineHuntTest : testing::Test {
  // Members are built in this order, so the world exists before the connection and before Play is
  // called.
  engine::TestWorld world;
  app::ServerConnection connection;
  JsonObject reply = nullptr;
  std::string error;

  OfflineHuntTest() { OfflineServer::Current().Play("hunt"); }
  JsonObject Ask(const std::string& command, const JsonObject& arguments = {}) {
    // Cleared first, so that a command that fails or gets no answer can't pass off the previous
    // reply as its own.
    reply = nullptr;
    error.clear();
    app::CommandReply::Send(
        connection, command, arguments, [this](const JsonObject& answer) { reply = answer; },
        [this](const framework::BackEndResult& result) { error = result.ToString(); });
    // Replies come with the world's time, so without this step there would be nothing to return.
    world.Step(0.2);
    return reply;
  }
  TreasureHuntEventConfig Hunt(const std::string& command = "config", const JsonObject& arguments = {}) {
    const JsonObject answer = Ask("eventTreasureHunt." + command, arguments);
    // The configuration is JSON text in Base64 inside the reply, the reverse of what the hunt's
    // Reply does.
    return JsonObject(framework::Digest::FromBase64(answer.GetString("config")))
        .ToObject<TreasureHuntEventConfig>();
  }
  int64_t Lanterns() {
    for (const JsonObject& item : Ask("user.inventory").GetArray("items").AsObjects())
      if (item.GetInt("id") == 8) return item.GetInt64("amount");
    // No lantern entry at all gives -1, which differs from having spent them all.
    return -1;
  }
};

// The answers are what the game itself has reckoned with.
TEST_F(OfflineHuntTest, IsDugUpByTheGamesOwnRules) {
  TreasureHuntEventConfig known = Hunt();
  // 25 cells less the 9 that the five figures cover.
  EXPECT_EQ(known.level->misses.size(), 16);
  EXPECT_EQ(known.minigames.size(), 1);
  for (int level = 1; level <= 5; ++level) {
    ASSERT_EQ(known.level->levelNumber, level);
    // Goes row by row: i = 7 is column 2, row 1. One pass over 25 cells is enough, since each is
    // opened here or was opened by another.
    for (int i = 0; i < 25 && !known.level->levelFinished; ++i) {
      const Cell cell{i % 5, i / 5};
      if (known.level->At(cell) != CLOSED_ID) continue;
      // The expected state is reckoned on from the previous expected one, not from the answer, so
      // a difference can't be hidden by the next step.
      known = known.AfterStep(cell);
      const TreasureHuntEventConfig told = Hunt("makeStep", {{"col", cell.x}, {"row", cell.y}});
      EXPECT_EQ(told.level->map, known.level->map);
      EXPECT_EQ(told.level->tasks, known.level->tasks);
      EXPECT_EQ(told.level->misses, known.level->misses);
      EXPECT_EQ(told.level->levelReward.coins, known.level->levelReward.coins);
      EXPECT_EQ(told.minigames, known.minigames);
      EXPECT_EQ(told.exp.items, known.exp.items);
    }
    ASSERT_TRUE(known.level->levelFinished);
    known = Hunt("claimReward");
  }
  // Columns are 0 to 4, so 5 is the first one beyond the board. The level is the sixth by now, and
  // unfinished.
  Ask("eventTreasureHunt.makeStep", {{"col", 5}, {"row", 0}});
  EXPECT_NE(error.find("Out of bounds"), error.npos);
}

TEST_F(OfflineHuntTest, ChestOpensWhatIsLeft) {
  // Three chests open at least 21 of 25 cells, so the fourth has four or fewer left and the fifth
  // finds none.
  for (const size_t opened : {7, 7, 7}) {
    const TreasureHuntEventConfig now = Hunt("chest");
    EXPECT_LE(now.level->randomCells.size(), opened);
  }
  Hunt("chest");
  const TreasureHuntEventConfig now = Hunt("chest");
  EXPECT_TRUE(now.level->levelFinished);
  // Five chests at 5 lanterns each leave 75; the last one is paid for although it had nothing to
  // open.
  EXPECT_EQ(Lanterns(), 100 - 5 * 5);
}

// The first turn is free. Three hats hold the first three prizes, whichever they are.
TEST_F(OfflineHuntTest, GamesTakeLanternsForMore) {
  Ask("miniGames.miniGameConfig", {{"id", 100}});
  const auto before = reply.GetObject("config").GetInt64Array("sectors");
  Ask("miniGames.makeStep", {{"id", 100}});
  const auto after = reply.GetObject("config").GetInt64Array("sectors");
  // The free turn doubles each sector, and only the second turn costs 5 lanterns.
  for (size_t i = 0; i < before.size(); ++i) EXPECT_EQ(after[i], 2 * before[i]);
  EXPECT_EQ(Lanterns(), 100);
  Ask("miniGames.makeStep", {{"id", 100}});
  EXPECT_EQ(Lanterns(), 95);

  Ask("miniGames.miniGameConfig", {{"id", 101}});
  // Read before the first hat is lifted, because the prizes are doubled after the third.
  const auto prizes = reply.GetObject("config").GetInt64Array("futureRewards");
  for (const int hat : {4, 7, 9})
    Ask("miniGames.makeStep", {{"id", 101}, {"data", JsonObject{{"item_id", hat}}}});
  EXPECT_EQ(reply.GetObject("config").GetInt64("reward"), prizes[0] + prizes[1] + prizes[2]);
  // Twelve prizes less the three that were won.
  EXPECT_EQ(reply.GetObject("config").GetInt64Array("couldBe").size(), 9);
  Ask("miniGames.playAgain", {{"id", 101}});
  EXPECT_TRUE(reply.GetObject("config").GetInt64Array("futureRewards").empty());
  // The 95 left by the wheel, less 10 for the second try; lifting the hats costs nothing.
  EXPECT_EQ(Lanterns(), 85);
}

}  // namespace
}  // namespace debug
