/*
 * Plays whole rounds of the three games against a local server and compares the money and lanterns
 * before and after with what the answers tell. The fixture enters a player, switches the games on
 * and gives lanterns enough for second tries; its Ask turns each answer into a config of the game.
 * Two more tests cover commands that must be refused and configs that make no sense.
 */
#include <gtest/gtest.h>

#include <random>

#include "MiniGameConfigs.h"
#include "backend/Commands.h"
#include "backend/Server.h"
#include "backend/TestClient.h"
#include "engine/TestWorld.h"

namespace events::mini_games {

using backend::Json;
using framework::JsonObject;

namespace {

// Plays on the real local server, without the hunt, and reads its answers as the game does.
struct MiniGamesTest : testing::Test {
  engine::TestWorld world;
  backend::Server server{{.seed = 1, .slots = "content/slots/Starter.json"}};
  backend::TestClient client{server.Url()};
  std::mt19937 random{1};

  MiniGamesTest() {
    client.Enter();
    server.Switch("set events.miniGames 86400");
    client.Ask("miniGames.miniGameConfig", Arguments(WOF_MINI_GAME_ID, {}));  // brings lanterns, too
    // Comes after the first question, so that the amount is this one whatever that has brought.
    server.Switch("set items.8 1000000");
  }

  template <class Config>
  Config Ask(const std::string& command, int game, const Json& step = {}) {
    const Json reply = client.Ask("miniGames." + command, Arguments(game, step));
    // Written out and read again, so that the checks in OnRead run here too.
    return JsonObject(reply["config"].Write()).ToObject<Config>();
  }
  static Json Arguments(int game, const Json& step) {
    return Json::Object{{"id", game}, {"name", "TreasureHunt"}, {"data", step}};
  }
  int64_t Money() { return client.Ask("user.profile")["money"].Integer(); }
  int64_t Lanterns() {
    for (const Json& item : client.Ask("user.inventory")["items"].Items())
      if (item["id"] == 8) return item["amount"].Integer();
    return -1;
  }
  int Draw(int count) { return int(random() % unsigned(count)); }
};

// What the player sees arrive is what the server has paid, and what second tries cost is what it has taken.
TEST_F(MiniGamesTest, TheWheelPaysWhatItShows) {
  for (int i = 0; i < 20; ++i) {
    const int64_t money = Money(), lanterns = Lanterns();
    const auto day = Ask<WOFMiniGameConfig>("miniGameConfig", WOF_MINI_GAME_ID);
    const auto night = Ask<WOFMiniGameConfig>("makeStep", WOF_MINI_GAME_ID);
    // An answer names the winning sector among the sectors of the answer before it, and already
    // brings those of the next turn. So the first win is looked up in day and the second in night.
    const int64_t first = day.sectors[size_t(night.winSectorId)];
    EXPECT_EQ(Money(), money + first);
    const auto end = Ask<WOFMiniGameConfig>("makeStep", WOF_MINI_GAME_ID);
    EXPECT_EQ(Money(), money + first + night.sectors[size_t(end.winSectorId)]);
    EXPECT_EQ(Lanterns(), lanterns - night.vipPrice);
  }
}

TEST_F(MiniGamesTest, PicksPayWhatTheyShow) {
  constexpr int game = MYSTERY_PICKS_MINI_GAME_ID;
  for (int i = 0; i < 20; ++i) {
    auto now = Ask<MysteryPicksMiniGameConfig>("miniGameConfig", game);
    for (const bool isSecond : {false, true}) {
      const int64_t money = Money(), lanterns = Lanterns();
      if (isSecond) {
        const auto before = now;
        now = Ask<MysteryPicksMiniGameConfig>("playAgain", game);
        EXPECT_EQ(Lanterns(), lanterns - before.tryAgainPrice);
      }
      // Draw may hit an item that is open already, so the loop goes by what the server says is
      // left, not by its own turns.
      while (now.stepsCount > 0)
        now = Ask<MysteryPicksMiniGameConfig>("makeStep", game, Json::Object{{"item_id", Draw(12)}});
      EXPECT_EQ(Money(), money + now.reward);
      // Opened and unopened items together make up the board: with 3 opened, 9 are told of.
      EXPECT_EQ(now.opened.size() + now.couldBe.size(), 12u);
      EXPECT_EQ(now.futureRewards.size(), isSecond ? 0u : 12u);
    }
  }
}

TEST_F(MiniGamesTest, TheClimbPaysWhatItShows) {
  constexpr int game = REACH_THE_TOP_MINI_GAME_ID;
  std::map<std::string, int> ends;
  for (int i = 0; i < 60; ++i) {
    const int64_t money = Money();
    auto now = Ask<ReachTheTopMiniGameConfig>("miniGameConfig", game);
    for (;;) {
      now = Ask<ReachTheTopMiniGameConfig>("makeStep", game);
      // With 5 places, 5 is the top and 6 a fall; 3 with no steps left ends the climb, too.
      const bool hasFallen = now.currentPos > now.Top(),
                 isOver = now.currentPos >= now.Top() || now.stepsCount == 0;
      // Nothing is paid on the way. After a fall PrizeNow is the first prize, as its multiplier is
      // then 1.
      EXPECT_EQ(Money(), money + (isOver ? now.PrizeNow() : 0));
      if (hasFallen && now.tryAgainPrice > 0 && Draw(2) == 0) {
        ++ends["tried again"];
        now = Ask<ReachTheTopMiniGameConfig>("playAgain", game);
        EXPECT_EQ(Money(), money) << "the first prize is taken back";
        continue;
      }
      if (!isOver && Draw(3) == 0) {
        ++ends["stopped"];
        now = Ask<ReachTheTopMiniGameConfig>("claimReward", game);
        EXPECT_EQ(Money(), money + now.PrizeNow());
        break;
      }
      if (!isOver) continue;
      ++ends[hasFallen ? "fallen" : "won"];
      break;
    }
  }
  // Tried again, stopped, fallen and won; the last also covers steps that ran out below the top.
  // The fixed seed of random gives the same row of draws in each run.
  EXPECT_EQ(ends.size(), 4u) << "not all ends were met";
}

// A round is paid once, and only what is open can be played.
TEST_F(MiniGamesTest, WhatIsNotAllowedChangesNothing) {
  constexpr int wheel = WOF_MINI_GAME_ID, picks = MYSTERY_PICKS_MINI_GAME_ID,
                stairs = REACH_THE_TOP_MINI_GAME_ID;
  const auto pick = [](int id) { return Json(Json::Object{{"item_id", id}}); };
  // Each of the three is opened first, so that their refusals below are about the command and not
  // about a game that isn't there.
  for (const int game : {wheel, picks, stairs}) client.Ask("miniGames.miniGameConfig", Arguments(game, {}));
  struct Case {
    std::string command;
    int game;
    Json step;
  };
  const auto expectRefused = [&](const std::vector<Case>& cases) {
    const int64_t money = Money(), lanterns = Lanterns();
    for (const auto& [command, game, step] : cases)
      EXPECT_EQ(client.CodeOf("miniGames." + command, Arguments(game, step)), backend::WrongRequest)
          << command << " of " << game;
    EXPECT_EQ(Money(), money);
    EXPECT_EQ(Lanterns(), lanterns);
  };
  // The items run from 0 to 11, so 12 and -1 lie just outside. Nothing has been played yet, so
  // there is nothing to try again or claim.
  expectRefused({{"miniGameConfig", 103, {}},
                 {"makeStep", picks, pick(12)},
                 {"makeStep", picks, pick(-1)},
                 {"makeStep", picks, {}},
                 {"playAgain", wheel, {}},
                 {"playAgain", picks, {}},
                 {"playAgain", stairs, {}},
                 {"claimReward", wheel, {}},
                 {"claimReward", stairs, {}}});

  for (const int id : {3, 3, 4, 5}) client.Ask("miniGames.makeStep", Arguments(picks, pick(id)));
  for (int i = 0; i < 2; ++i) client.Ask("miniGames.makeStep", Arguments(wheel, {}));
  server.Switch("set items.8 9");
  const int64_t money = Money();
  client.Ask("miniGames.makeStep", Arguments(picks, pick(5)));
  EXPECT_EQ(Money(), money) << "whoever asks again gets nothing more";
  expectRefused({{"makeStep", picks, pick(6)}, {"playAgain", picks, {}}, {"makeStep", wheel, {}}});
}

// Two sectors have the numbers 0 and 1, so 2 and -1 are the nearest wrong ones. A climb without
// multipliers has no top.
TEST(MiniGameConfigsTest, WhatMakesNoSenseIsRefused) {
  engine::TestWorld world;
  EXPECT_NO_THROW(JsonObject(R"({"sectors": [5, 6], "winSectorId": 1})").ToObject<WOFMiniGameConfig>());
  EXPECT_ANY_THROW(JsonObject(R"({"sectors": [5, 6], "winSectorId": 2})").ToObject<WOFMiniGameConfig>());
  EXPECT_ANY_THROW(JsonObject(R"({"sectors": [5, 6], "winSectorId": -1})").ToObject<WOFMiniGameConfig>());
  EXPECT_ANY_THROW(JsonObject(R"({"currentPos": 1})").ToObject<ReachTheTopMiniGameConfig>());
}

}  // namespace

}  // namespace events::mini_games
