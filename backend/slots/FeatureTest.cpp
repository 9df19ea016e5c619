/*
 * Plays small slots, each made up for one or a few features, and checks what they show, tell and
 * pay. A Seat writes the rules to a file, builds a game on it and plays rounds through PlayRound()
 * and Settle(); its Open() asks the features what a returning player would see. The tests then
 * work out the expected result from the icons, the state or the steps of a bonus game. Reels with
 * a single icon make a case certain, while draws are played many times over; the fixed seed makes
 * them repeat.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <numeric>
#include <set>

#include "../Game.h"
#include "Feature.h"

namespace backend {

// A player at a slot with these rules.
struct Seat {
  explicit Seat(const std::string& rules) : game(WithSlot(rules)) {}
  ~Seat() { remove_all(folder); }

  // The rules are put into the object as they are, behind a comma, so they have to be members
  // without braces of their own. The stream is a temporary and closes at the end of its statement,
  // before the game reads the file.
  Options WithSlot(const std::string& rules) const {
    create_directories(folder);
    std::ofstream(folder / "Test.json") << R"({"name": "Test", "bets": {"1": 1},)" << rules << "}";
    return {.seed = 1, .slots = folder};
  }
  // No bet is taken here: the tests that compare the player's money before and after find only
  // what was won.
  Round Spin(bool free = false) {
    const Round round = PlayRound(turn, free);
    Settle(turn, round);
    return round;
  }
  Json Open() {
    Json configuration, savedState;
    for (const auto& feature : turn.slot.features) feature->OnOpen(turn, configuration, savedState);
    return Json::Object{{"configuration", configuration}, {"state", savedState}};
  }

  // The order of the members matters: the folder has to be there before the game, whose
  // initializer calls WithSlot(); call refers to the game, and turn to call and state. The process
  // number keeps test programs that run at once apart.
  const std::filesystem::path folder =
      std::filesystem::path(testing::TempDir()) / ("feature" + std::to_string(getpid()));
  Game game;
  Json arguments;
  std::string time;
  Call call{.game = game, .arguments = arguments, .time = time, .player = {Json::Object{{"money", 1000}}}};
  Json state = Json::Object{{"bet", 1}, {"freeSpinsLeft", 0}};
  Turn turn{call, game.GetSlot("Test"), state};
};

TEST(FeatureTest, CascadesUntilNothingWins) {
  Seat seat(R"("lines": [[0, 0, 0], [1, 1, 1]], "rows": 2, "payTable": {"1": [0, 0, 0, 5], "2": [0, 0, 0, 3]},
      "reels": [[1, 2, 1, 3, 2], [2, 1, 2, 3], [1, 2, 2, 3]], "features": [
      {"type": "cascade", "key": "gone", "freeSpins": [0, 4], "freeSpinsKey": "test.ladder"}])");
  size_t longest = 0;
  for (int i = 0; i < 300; ++i) {
    const Round round = seat.Spin();
    longest = std::max(longest, round.spin.size());
    EXPECT_EQ(round.spin.back().reward, 0);
    for (size_t link = 1; link < round.spin.size(); ++link) {
      const Stop &before = round.spin[link - 1], &stop = round.spin[link];
      // The first respin takes the ladder's first entry, 0; the second takes 4, and so do the
      // later ones, as the last entry repeats.
      EXPECT_EQ(stop.freeSpins, link == 1 ? 0 : 4);
      const auto gone = ReadCells(before.extra["gone"]);
      EXPECT_EQ(gone, WinningCells(seat.turn.slot, before));
      for (int reel = 0; reel < 3; ++reel) {
        std::vector<int> expected;
        const auto& strip = seat.turn.slot.strips[reel];
        // As many icons as have gone come in at the top, read from the strip at the new offset and
        // round its end; what is left sinks below them in its old order. A reel that showed 1
        // above 2 and lost the 2 has a new icon above the 1.
        const auto count = std::ranges::count(gone, reel, &Cell::reel);
        for (int row = 0; row < count; ++row)
          expected.push_back(strip[(stop.offsets[reel] + row) % strip.size()]);
        for (int row = 0; row < 2; ++row)
          if (!std::ranges::count(gone, Cell{reel, row})) expected.push_back(before.icons[reel][row]);
        EXPECT_EQ(stop.icons[reel], expected);
      }
    }
  }
  // A chain of three stops at least, or the ladder's second step would have gone untested.
  EXPECT_GT(longest, 2u);
  EXPECT_EQ(seat.Open()["configuration"]["extra"]["test.ladder"].Write(), "[0,4]");
}

TEST(FeatureTest, StickyWildsStayUntilFreeSpinsEnd) {
  Seat seat(R"("lines": [[0, 0]], "rows": 2, "wild": 10, "payTable": {"10": [0, 0, 7]},
      "reels": [[1, 2, 3, 10], [1, 2, 3, 10]], "features": [{"type": "sticky", "icon": 10}])");
  for (int series = 0; series < 20; ++series) {
    seat.state["freeSpinsLeft"] = 10;
    std::vector<Cell> frozen;
    while (seat.state["freeSpinsLeft"].Integer() > 0) {
      const Stop stop = seat.Spin(true).spin.front();
      // The extra names only cells that are newly frozen, so one told twice is an error.
      for (const Cell& cell : ReadCells(stop.extra["transformation.freeze"])) {
        EXPECT_FALSE(std::ranges::count(frozen, cell));
        frozen.push_back(cell);
      }
      // FindIcon() goes reel by reel and down the rows, while this list is in order of arrival.
      std::ranges::sort(frozen);
      EXPECT_EQ(FindIcon(stop, 10), frozen);
      // The line runs through row 0 only: wilds in row 1 stay too, but pay nothing.
      EXPECT_EQ(stop.reward, stop.icons[0][0] == 10 && stop.icons[1][0] == 10 ? 7 : 0);
      if (seat.state["freeSpinsLeft"].Integer() > 0)
        EXPECT_EQ(ReadCells(seat.Open()["state"]["extra"]["transformation.freeze"]), frozen);
    }
    EXPECT_FALSE(frozen.empty());
    EXPECT_TRUE(seat.Spin().spin.front().extra.IsNull());
  }
}

TEST(FeatureTest, IconsSpreadAcrossTheReels) {
  // Each case adds settings to one feature on the reels 1, 11, 3, where 9 is the wild and three 1s
  // pay 5. The maps are the icons of the first stop and those left in the state after the round.
  // Spreading to the right makes 1, wild, wild and pays 5; to the left it makes wild, wild, 3,
  // which pays nothing. With a respin the first stop still pays nothing, and the second shows the
  // wilds.
  const struct {
    const char* settings;
    const char* firstMap;
    const char* lastMap;
    int64_t firstReward, lastReward;
    const char* told = "[[1,0]]";
  } cases[] = {
      {R"("to": "right")", "[[1],[11],[3]]", "[[1],[11],[3]]", 5, 5},  // counts as wild, and is still itself
      {R"("to": "left")", "[[1],[11],[3]]", "[[1],[11],[3]]", 0, 0},   // the last reel breaks the line
      {R"("to": "right", "respin": true)", "[[1],[11],[3]]", "[[1],[9],[9]]", 0, 5},
      {R"("to": "right", "plain": true)", "[[1],[11],[3]]", "[[1],[11],[3]]", 5, 5, "[{}]"},
      {R"("to": "reel", "respin": true)", "[[1],[11],[3]]", "[[1],[9],[3]]", 0, 0},
      {R"("icons": {"11": "right", "1": "left"})", "[[1],[11],[3]]", "[[1],[11],[3]]", 0, 0, "[[0,0],[1,0]]"},
      {R"("to": "right", "in": "free")", "[[1],[11],[3]]", "[[1],[11],[3]]", 0, 0, "null"}};
  for (const auto& [settings, firstMap, lastMap, firstReward, lastReward, told] : cases) {
    Seat seat(R"("lines": [[0, 0, 0]], "rows": 1, "wild": 9, "payTable": {"1": [0, 0, 0, 5]},
        "reels": [[1], [11], [3]], "features": [{"type": "spread", "icon": 11, "becomes": 9, "key": "wilds", )" +
              std::string(settings) + "}]");
    const Round round = seat.Spin();
    EXPECT_EQ(Json(Json::Array(round.spin.front().icons.begin(), round.spin.front().icons.end())).Write(),
              firstMap)
        << settings;
    EXPECT_EQ(seat.state["map"].Write(), lastMap) << settings;
    EXPECT_EQ(std::as_const(round.spin.front().extra)["wilds"].Write(), told) << settings;
    EXPECT_EQ(round.spin.front().reward, firstReward) << settings;
    EXPECT_EQ(round.spin.back().reward, lastReward) << settings;
  }
}

TEST(FeatureTest, AMeterFillsAndStartsTheGame) {
  Seat seat(
      R"("lines": [[0, 0]], "rows": 1, "reels": [[100], [1]], "bonusGame": {"picks": 1, "prizes": [[5]]},
      "features": [{"type": "meter", "key": "test.cards", "icon": 100, "full": 3, "game": true}])");
  // Reel 0 shows the icon at each spin, so the third fills the meter and offers the game, and the
  // fourth begins again at 1.
  for (const int count : {1, 2, 3, 1}) {
    const Round round = seat.Spin();
    EXPECT_EQ(round.spin.back().extra["test.cards"], count);
    EXPECT_EQ(round.choices.contains("bonusGame"), count == 3);
    EXPECT_EQ(seat.Open()["state"]["extra"]["test.cards"], count);
    // Nobody plays the game here, so it is taken out of the state by hand.
    seat.state.Remove("bonusGame");
  }
}

// Else low bets would bring the full one, and a high one would take it.
TEST(FeatureTest, EachBetMayHaveAMeterOfItsOwn) {
  Seat seat(R"("lines": [[0, 0]], "rows": 1, "reels": [[100], [1]],
      "features": [{"type": "meter", "key": "clock", "full": 4, "ofBet": true}])");
  // Pairs of bet and expected meter. After three spins at bet 1, the first at bet 50 shows 1 and
  // not 4; back at bet 1 the count goes on with 4. With no icon in the settings, each spin counts.
  const std::pair<int, int> spins[] = {{1, 1}, {1, 2}, {1, 3}, {50, 1}, {1, 4}, {50, 2}};
  for (const auto& [bet, time] : spins) {
    seat.state["bet"] = bet;
    EXPECT_EQ(seat.Spin().spin.back().extra["clock"], time);
    EXPECT_EQ(seat.Open()["state"]["extra"]["clock"], time);
  }
}

TEST(FeatureTest, OneIconFillsReelsNowAndThen) {
  // The strips have no 1, so where one shows, the feature has put it there: two reels of two rows
  // make 4 cells, and two matches on the line pay 4.
  Seat seat(
      R"("lines": [[0, 0, 0]], "rows": 2, "payTable": {"1": [0, 0, 4, 9]}, "reels": [[2, 3], [2, 3], [2, 3]],
      "features": [{"type": "square", "icons": [1], "reels": [0, 1], "oneIn": 4, "key": "square"}])");
  int squares = 0;
  for (int i = 0; i < 400; ++i) {
    const Stop stop = seat.Spin(i % 2).spin.front();
    EXPECT_EQ(FindIcon(stop, 1).size(), stop.reward > 0 ? 4u : 0u);
    EXPECT_EQ(stop.extra.Write(), stop.reward > 0 ? R"({"square":{"icon":1,"reels":[0,1]}})" : "null");
    squares += stop.reward == 4;
    EXPECT_TRUE(i % 2 == 0 || stop.reward == 0) << "free spins have none";
  }
  // Half of the 400 turns are free spins; of the 200 others one in 4 should have a square, which
  // makes 50.
  EXPECT_NEAR(squares, 50, 25);
}

TEST(FeatureTest, AtNoonAnIconCallsForADuel) {
  Seat seat(
      R"("lines": [[0, 0, 0]], "rows": 1, "payTable": {"2": [0, 0, 7, 9]}, "reels": [[2], [10], [3]], "features": [
      {"type": "meter", "key": "test.time", "full": 4},
      {"type": "duel", "icon": 10, "meter": "test.time", "every": 2, "reels": [1], "icons": [2]}])");
  // With "every" at 2, the duel comes when the meter shows 2 or 4; the meter stands before it in
  // the list, as features work in that order. The respin shows 2, 2, 3, and two matches pay 7,
  // while the first stop 2, 10, 3 pays nothing.
  for (const int time : {1, 2, 3, 4, 1}) {
    const Round round = seat.Spin();
    EXPECT_EQ(round.spin.front().extra["test.time"], time);
    EXPECT_EQ(round.spin.size(), time % 2 == 0 ? 2u : 1u);
    EXPECT_EQ(round.LineReward(), time % 2 == 0 ? 7 : 0);
  }
}

TEST(FeatureTest, AnIconStrewsWildsOverTheReels) {
  Seat seat(R"("lines": [[0, 0, 0]], "rows": 2, "wild": 9, "scatter": 7, "payTable": {"9": [0, 0, 0, 5]},
      "reels": [[1, 7], [5, 5], [2, 3]], "features": [
      {"type": "strew", "icon": 5, "becomes": 9, "counts": [1, 2], "in": "free", "key": "strewn"}])");
  EXPECT_EQ(seat.Spin().spin.size(), 1u);
  std::set<size_t> counts;
  for (int i = 0; i < 50; ++i) {
    const Round round = seat.Spin(true);
    ASSERT_EQ(round.spin.size(), 2u);
    const Stop& next = round.spin.back();
    // The extra names all wilds of the respin, those on the icon's own places among them.
    const auto cells = ReadCells(next.extra["strewn"]);
    EXPECT_EQ(FindIcon(next, 9), cells);
    EXPECT_EQ(FindIcon(next, 7), FindIcon(round.spin.front(), 7)) << "scatters stay";
    EXPECT_TRUE(next.isStanding);
    counts.insert(cells.size());
  }
  EXPECT_EQ(counts, (std::set<size_t>{3, 4}));  // two of them are the icon's own places
}

TEST(FeatureTest, CrystalsAreCollectedAsTheyBurst) {
  Seat seat(
      R"("lines": [[0, 0]], "rows": 1, "scatter": 200, "freeSpins": [0, 5], "payTable": {"11": [0, 0, 1], "21": [0, 0, 3]},
      "reels": [[200], [3]], "freeSpinReels": [[11, 11, 4], [11]], "features": [{"type": "cascade", "in": "free", "key": "burst"},
      {"type": "crystals", "icons": [11], "needs": [4], "explosions": "burst"}])");
  EXPECT_EQ(seat.Spin().spin.back().extra["11"].Write(), R"({"l":1,"n":4,"n2":4,"v":0})");
  int64_t collected = 0;
  for (int i = 0; i < 20; ++i)
    for (const Stop& stop : seat.Spin(true).spin) {
      // The level follows from what was collected before this stop. Two wins with two crystals
      // each reach 4; the stop with the second win still has level 1 and pays 1, and a win after
      // it shows 21 in place of 11 and pays 3.
      const int level = collected >= 4 ? 2 : 1;
      const bool wins = stop.icons[0][0] == stop.icons[1][0];
      EXPECT_EQ(stop.icons[1][0], level == 1 ? 11 : 21);
      EXPECT_EQ(stop.reward, !wins ? 0 : level == 1 ? 1 : 3);
      collected += wins ? 2 : 0;
      EXPECT_EQ(stop.extra["11"]["l"], level) << "the next spin shows the new one";
      EXPECT_EQ(stop.extra["11"]["v"], collected);
    }
  // More than 4 means a third win, the first at level 2.
  EXPECT_GT(collected, 4);
}

TEST(FeatureTest, AWalkEndsAtAnObstacle) {
  Seat seat(R"("lines": [[0]], "rows": 1, "reels": [[100]], "bonus": 100, "bonusGame": {"icons": 1},
      "features": [{"type": "walk", "key": "test.bonusGame", "gems": [1, 2, 3], "rate": 1, "steps": [1, 9]}])");
  for (int i = 0; i < 100; ++i) {
    const Json game = seat.Spin().spin.back().extra["test.bonusGame"];
    const auto path = ReadCells(game["steps"]);
    const auto values = game["couldBe"].Integers();
    // The path begins with the starting place, which has no value, so it is one longer than the
    // values.
    ASSERT_EQ(values.size() + 1, path.size());
    EXPECT_EQ(std::set(path.begin(), path.end()).size(), path.size());
    for (size_t step = 1; step < path.size(); ++step) {
      const Cell &from = path[step - 1], &to = path[step];
      EXPECT_EQ(std::abs(from.reel - to.reel) + std::abs(from.row - to.row), 1);
      // The board has 5 by 5 places. Only the last step may leave it, and such a step has no type
      // on the map to look up.
      const bool isOnBoard = std::min(to.reel, to.row) >= 0 && std::max(to.reel, to.row) < 5;
      EXPECT_TRUE(isOnBoard || step + 1 == path.size());
      if (!isOnBoard) continue;
      const auto& type = game["extra"]["map"].Items()[size_t(to.reel)].Items()[size_t(to.row)].Text();
      EXPECT_EQ(type == "wall", step + 1 == path.size());
      EXPECT_EQ(type.starts_with("s"), values[step - 1] > 0);
    }
    // The sum starts with the number of moves, since each pays 1 by "rate". Values of 0, 3, 0 make
    // 3 + 3 = 6.
    EXPECT_EQ(game["reward"], std::accumulate(values.begin(), values.end(), int64_t(values.size())));
  }
}

TEST(FeatureTest, WhatIsFoundIsPaidWithTheSpin) {
  Seat seat(R"("lines": [[0], [0]], "rows": 1, "reels": [[100]], "bonus": 100, "bonusGame": {"icons": 1},
      "features": [{"type": "finds", "key": "test.bonusGame", "values": [5, 10, 0], "steps": 4, "last": 0}])");
  for (int i = 0; i < 100; ++i) {
    const int64_t money = seat.call.player.Money();
    const Round round = seat.Spin();
    const Json game = round.spin.back().extra["test.bonusGame"];
    const auto steps = game["steps"].Integers();
    EXPECT_TRUE(round.choices.empty());
    EXPECT_TRUE(steps.size() == 4 || (steps.size() > 1 && steps.back() == 0)) << game.Write();
    // The first 0 is the last step, or there is none: in 5, 10, 0 it is found at 2, which is 3 -
    // 1; in four finds without it the search ends at 4.
    EXPECT_EQ(std::ranges::find(steps, 0) - steps.begin(), std::ssize(steps) - (steps.back() == 0));
    // Two lines at bet 1 make a total bet of 2, so finds of 5, 10 and 0 pay 30.
    EXPECT_EQ(game["reward"], 2 * std::accumulate(steps.begin(), steps.end(), 0));
    EXPECT_EQ(seat.call.player.Money(), money + game["reward"].Integer());
  }
}

TEST(FeatureTest, ShotsEndWithTheBullets) {
  Seat seat(
      R"("lines": [[0, 0]], "rows": 1, "reels": [[100], [1]], "bonus": 100, "bonusGame": {"icons": 1}, "features": [
      {"type": "shots", "key": "test.bonusGame", "shots": 3, "values": [0, 2, 5], "bullets": 60, "steps": 5}])");
  std::set<size_t> lengths;
  for (int i = 0; i < 200; ++i) {
    const Round round = seat.Spin();
    const Json game = std::as_const(round.spin.back().extra)["test.bonusGame"];
    // Begins with the three shots that the player has; a bullet that is found adds one. A game
    // with two bullets has 5 steps, the most that "steps" allows.
    int64_t sum = 0, bullets = 3;
    for (const Json& step : game["steps"].Items()) {
      sum += step["reward"].Integer();
      bullets += step["type"] == "bullet";
      EXPECT_EQ(step["type"] == "nothing", step["reward"].Integer() == 0);
    }
    EXPECT_EQ(game["steps"].Items().size(), size_t(bullets));
    EXPECT_EQ(game["reward"].Integer(), sum);
    lengths.insert(game["steps"].Items().size());
  }
  EXPECT_EQ(lengths, (std::set<size_t>{3, 4, 5}));
}

TEST(FeatureTest, IconsHoldCoins) {
  Seat seat(R"("lines": [[0, 0], [0, 0]], "rows": 1, "reels": [[9, 1], [9, 1]], "features": [
      {"type": "coins", "icon": 9, "least": 2, "values": [3], "key": "both"},
      {"type": "coins", "icon": 9, "values": [5], "key": "each", "points": true}])");
  std::set<size_t> counts;
  for (int i = 0; i < 50; ++i) {
    const Round round = seat.Spin();
    const Stop& stop = round.spin.back();
    const auto cells = FindIcon(stop, 9);
    counts.insert(cells.size());
    EXPECT_EQ(stop.extra["each"].Items().size(), cells.size());
    EXPECT_EQ(stop.extra["both"].IsNull(), cells.size() < 2);
    // The total bet is 2. Each icon pays 5 times that, 10, and where there are two, each pays 3
    // times that as well, 2 * 6 = 12: one icon makes 10 and two make 32.
    EXPECT_EQ(round.LineReward(), int64_t(cells.size()) * 10 + (cells.size() == 2 ? 12 : 0));
    EXPECT_EQ(seat.Open()["state"]["extra"]["each"], stop.extra["each"]);
  }
  EXPECT_EQ(counts.size(), 3);
}

TEST(FeatureTest, ArrowsFlyAtATargetInFreeSpins) {
  Seat seat(R"("lines": [[0, 0]], "rows": 3, "wild": 9, "reels": [[1, 2, 13, 3], [1, 2, 3, 4]], "features": [
      {"type": "archery", "icon": 13, "becomes": 9, "columns": 2, "sectors": [4]}])");
  seat.state["freeSpinsLeft"] = 1000;
  int hits = 0;
  std::vector<Cell> before;
  int64_t target = 0;
  for (int i = 0; i < 200; ++i) {
    const Round round = seat.Spin(true);
    const Json& extra = round.spin.back().extra;
    const auto arrows = ReadCells(extra["robin.arrows"]);
    const int64_t now = extra["robin.targetPosition"].Integer();
    EXPECT_EQ(now, target);
    // An arrow flies one column a spin. One that lands at column 0, row 2 is at column 1, row 2
    // after the next spin, and hits in the one after that if the target is at 2 then.
    const bool isHit = std::ranges::count(before, Cell{1, int(now)}) > 0;
    EXPECT_EQ(round.FreeSpins(), isHit ? 4 : 0);
    hits += isHit;
    for (const auto& [column, row] : before)
      if (column == 0) EXPECT_EQ(std::ranges::count(arrows, Cell{1, row}), 1);
    before = arrows;
    // The direction told with this spin leads to the target's row in the next.
    target = now + extra["robin.targetDirection"].Integer();
    EXPECT_TRUE(0 <= target && target < 3);
  }
  EXPECT_GT(hits, 5);
}

TEST(FeatureTest, ATokenMovesByDiceToAChest) {
  Seat seat(
      R"("lines": [[0, 0]], "rows": 1, "reels": [[100], [1]], "bonus": 100, "bonusGame": {"icons": 1}, "features": [
      {"type": "board", "key": "test.bonusGame", "points": 9, "money": [4], "attempts": 2, "throws": 2, "chest": 50}])");
  int chests = 0, more = 0;
  for (int i = 0; i < 300; ++i) {
    const Round round = seat.Spin();
    const Json game = std::as_const(round.spin.back().extra)["test.bonusGame"];
    const auto& map = game["map"].Items();
    ASSERT_EQ(map.size(), 9);
    size_t position = 0, throws = 2;
    int64_t reward = 0;
    // Plays the throws again on the map that was told. Each point of the dice pays 1 and moves the
    // token by one; the field pays its money and may give another throw. Throws of 4 and 5 end at
    // 9, behind the last field: they pay 9, the money of field 4 and the 50 of the chest.
    for (const int dice : game["steps"].Integers()) {
      EXPECT_GT(throws--, 0);
      reward += dice;
      position += size_t(dice);
      if (position >= map.size()) break;
      reward += map[position]["money"].Integer();
      throws += map[position]["attempt"].Truth();
    }
    const bool isChest = position >= map.size();
    // A game may not end while throws are left, unless the chest is reached.
    EXPECT_TRUE(isChest || throws == 0);
    EXPECT_EQ(game["reward"].Integer(), reward + (isChest ? 50 : 0));
    chests += isChest;
    more += game["steps"].Items().size() > 2;
  }
  EXPECT_GT(chests, 10);
  EXPECT_GT(more, 10);
}

TEST(FeatureTest, AHouseOfDoorsHasAChestThatGrows) {
  Seat seat(
      R"("lines": [[0, 0], [0, 0]], "rows": 1, "reels": [[11, 100, 1], [1]], "bonus": 100, "bonusGame": {"icons": 1},
      "features": [{"type": "house", "icon": 11, "percent": 50, "floors": [[2, "stairs", "soldier"], ["chest", "soldier"]]}])");
  int chests = 0;
  int64_t inChest = 0;
  for (int i = 0; i < 500; ++i) {
    const Round round = seat.Spin();
    const Json& extra = round.spin.back().extra;
    // An 11 adds 50 percent of the total bet of 2, which is 1. With one row, it can't stand on
    // reel 0 together with the 100 that starts the game.
    inChest += FindIcon(round.spin.back(), 11).empty() ? 0 : 1;
    EXPECT_EQ(extra["musketeers.chest"].Integer(), inChest);
    if (const Json& game = extra["musketeers.bonusGame"]; !game.IsNull()) {
      const auto& steps = game["steps"].Items();
      EXPECT_EQ(steps.front()["type"], "money");
      const bool isChest = steps.back()["type"] == "chest";
      // A second floor is told only after the stairs; the soldier ends the game on the first.
      EXPECT_EQ(game["couldBe"].Items().size(), steps[1]["type"] == "stairs" ? 2u : 1u);
      // The money door pays 2 times the total bet, which is 4.
      EXPECT_EQ(game["reward"].Integer(), 4 + (isChest ? inChest : 0));
      chests += isChest;
      // The spin still tells the full chest, while opening the slot afterwards shows it empty.
      if (isChest) inChest = 0;
    }
    EXPECT_EQ(seat.Open()["state"]["extra"]["musketeers.chest"].Integer(), inChest);
  }
  EXPECT_GT(chests, 5);
}

TEST(FeatureTest, FlagsTurnReelsWildInFreeSpins) {
  Seat seat(R"("lines": [[0, 0]], "rows": 1, "wild": 9, "payTable": {"1": [0, 0, 4]}, "reels": [[1], [2]],
      "features": [{"type": "flags", "becomes": 9, "oneIn": 2, "counts": [1], "key": "flag"}])");
  EXPECT_EQ(seat.Spin().spin.size(), 1);
  int flags = 0;
  seat.state["freeSpinsLeft"] = 100;
  for (int i = 0; i < 50; ++i) {
    const Round round = seat.Spin(true);
    if (round.spin.size() == 1) continue;
    ++flags;
    const auto reel = round.spin.back().extra["flag"].Integers().at(0);
    EXPECT_EQ(round.spin.back().icons[size_t(reel)], std::vector{9});
    // A wild on reel 1 makes 1, 9 and pays 4; on reel 0 it makes 9, 2, and 2 isn't in the pay
    // table.
    EXPECT_EQ(round.LineReward(), reel == 1 ? 4 : 0);
  }
  EXPECT_GT(flags, 10);
}

TEST(FeatureTest, AWinIsDoubledAsLongAsThePlayerBeatsTheDealer) {
  Seat seat(
      R"("lines": [[0]], "rows": 1, "payTable": {"1": [0, 10]}, "reels": [[1]], "features": [{"type": "dealer", "cards": 3}])");
  const Feature& dealer = *seat.turn.slot.features.front();
  const auto valueOf = [](const Json& card) { return std::stoi(card.Text()); };
  EXPECT_THROW(dealer.Choose(seat.turn, "risk", 1), CommandError);
  int won = 0, lost = 0;
  for (int i = 0; i < 100; ++i) {
    // Filled up again, so that lost stakes don't add up over the rounds.
    seat.call.player.Set("money", "100000");
    EXPECT_EQ(seat.Spin().choices.at("risk").Integer(), 10);
    EXPECT_THROW(dealer.Choose(seat.turn, "picked", 1), CommandError) << "no card lies there yet";
    dealer.Choose(seat.turn, "risk", 1);
    // The stake doubles after each win, 10, 20, 40 up to 1280, where the test stops by itself; a
    // loss ends the loop at once.
    for (int64_t stake = 10; stake > 0;) {
      const int64_t money = seat.call.player.Money();
      const Json answer = *dealer.Choose(seat.turn, "picked", 2);
      const int64_t coins = answer["coins"].Integer();
      const auto& deals = answer["extra"].Items();
      EXPECT_EQ(valueOf(deals[0]["picked"]) > valueOf(deals[0]["dealer"]), coins > 0);
      EXPECT_EQ(deals[0]["others"].Items().size(), 2);
      EXPECT_EQ(std::abs(coins), stake);
      // After a win the answer holds the next deal as well, on which the loop goes on.
      EXPECT_EQ(deals.size(), coins > 0 ? 2 : 1);
      EXPECT_EQ(seat.call.player.Money(), money + coins);
      stake = coins > 0 && stake < 1000 ? 2 * stake : 0;
      ++(coins > 0 ? won : lost);
    }
  }
  EXPECT_NEAR(won, lost, 40);
}

TEST(FeatureTest, ALightStopsOnFruitThatTheSmallReelsShow) {
  Seat seat(
      R"("lines": [[0]], "rows": 1, "reels": [[100]], "bonus": 100, "bonusGame": {"icons": 1}, "features": [
      {"type": "cocktail", "key": "test.bonusGame", "rates": [7, 6, 5, 4, 3, 2, 1], "turns": 2, "longest": 4,
       "edge": [1, 2, 3, 4, 5, 6, 7, 1, 2, 3, 4, 5, 6, 7, 1, 2, 3, 4, 5, 6]}])");
  for (int i = 0; i < 100; ++i) {
    const Round round = seat.Spin();
    const Json game = std::as_const(round.spin.back().extra)["test.bonusGame"];
    EXPECT_EQ(game["steps"].Items().size(), 2);
    int64_t sum = 0;
    for (const Json& turn : game["steps"].Items()) {
      EXPECT_LE(turn.Items().size(), 4);
      for (const Json& spin : turn.Items()) {
        const auto table = spin["table"].Integer();
        // A turn ends at 0, and only there; comparing addresses finds the last spin even if
        // another has the same content.
        EXPECT_EQ(table == 0, &spin == &turn.Items().back());
        const bool isSeen = std::ranges::count(spin["slot"].Integers(), int(table)) > 0;
        // Fruits 1 to 7 have the rates 7 to 1, so fruit 3 pays 5, but only if the small reels show
        // it.
        EXPECT_EQ(spin["rate"].Integer(), table > 0 && isSeen ? 8 - table : 0);
        sum += spin["rate"].Integer();
      }
    }
    EXPECT_GT(sum, 0);
    EXPECT_EQ(game["reward"].Integer(), sum);
  }
}

TEST(FeatureTest, AWinCanBeRiskedOnce) {
  Seat seat(
      R"("lines": [[0]], "rows": 1, "reels": [[1]], "payTable": {"1": [0, 8]}, "features": [{"type": "risk"}])");
  const Feature& risk = *seat.turn.slot.features.front();
  int won = 0;
  for (int i = 0; i < 100; ++i) {
    EXPECT_EQ(seat.Spin().choices.at("risk"), 8);
    EXPECT_THROW(risk.Choose(seat.turn, "risk", 2), CommandError);
    // Read after the spin has paid its 8, so a lost risk takes these away and a won one makes them
    // 16.
    const int64_t money = seat.call.player.Money();
    const Json reply = risk.Choose(seat.turn, "risk", i % 2)->at("extra");
    won += reply["win"].Truth();
    EXPECT_EQ(reply["reward"], reply["win"].Truth() ? 8 : 0);
    EXPECT_EQ(seat.call.player.Money(), money + (reply["win"].Truth() ? 8 : -8));
    EXPECT_THROW(risk.Choose(seat.turn, "risk", 0), CommandError);
  }
  EXPECT_NEAR(won, 50, 20);
  seat.Spin();
  EXPECT_TRUE(seat.Spin(true).choices.empty());  // the next spin has dropped the offer
  EXPECT_THROW(risk.Choose(seat.turn, "risk", 0), CommandError);
}

TEST(FeatureTest, MultipliesWhatIsWonAndTurnsAWheel) {
  Seat seat(R"("lines": [[0, 0]], "rows": 1, "payTable": {"2": [0, 5]}, "reels": [[2], [1]], "bonus": 1,
      "bonusGame": {"icons": 1}, "features": [{"type": "multiplier", "key": "times", "values": {"2": 1, "10": 1}},
      {"type": "wheel", "key": "test.bonusGame", "sectors": [5, 20, 50], "turns": 2}])");
  std::set<int64_t> multipliers;
  for (int i = 0; i < 20; ++i) {
    const Stop stop = seat.Spin().spin.back();
    const int64_t multiplier = stop.extra["times"].Integer();
    multipliers.insert(multiplier);
    EXPECT_EQ(stop.reward, 5 * multiplier);
    const Json& game = stop.extra["test.bonusGame"];
    int64_t sum = 0;
    // The steps are places on the wheel and not prizes: with sectors of 5, 20 and 50, the steps 0
    // and 2 make 55.
    for (const int sector : game["steps"].Integers()) sum += game["couldBe"].Integers().at(size_t(sector));
    EXPECT_EQ(game["steps"].Items().size(), 2);
    EXPECT_EQ(game["reward"].Integer(), sum);
    EXPECT_EQ(seat.Open()["state"]["extra"]["times"].Integer(), multiplier) << "as the player left it";
  }
  EXPECT_EQ(multipliers, (std::set<int64_t>{2, 10}));
}

TEST(FeatureTest, IconsTurnTogetherAndWinAsOne) {
  Seat seat(R"("lines": [[0, 0, 0]], "rows": 1, "payTable": {"7": [0, 0, 0, 9]}, "reels": [[1], [2], [1, 3]],
      "features": [{"type": "change", "icons": [1, 2], "becomes": 7, "least": 3, "oneIn": 2, "key": "turned"}])");
  int turned = 0;
  for (int i = 0; i < 200; ++i) {
    const Stop stop = seat.Spin().spin.back();
    const bool hasTurned = !stop.extra["turned"].IsNull();
    turned += hasTurned;
    EXPECT_EQ(stop.reward, hasTurned ? 9 : 0);
    EXPECT_EQ(stop.extra.Write(), hasTurned ? R"({"turned":[[0,0],[1,0],[2,0]]})" : "null");
    // The icons stay as they stopped, though they win as three 7s.
    if (hasTurned) EXPECT_EQ(stop.icons, (std::vector<std::vector<int>>{{1}, {2}, {1}}));
  }
  // Reel 2 shows a 1 in about half of the spins; without it there are only two icons, one too few.
  // Of the rest one in 2 turns, which makes about 50 of 200.
  EXPECT_NEAR(turned, 50, 20);
}

TEST(FeatureTest, APotPaysAllThatItHoldsAndBeginsAnew) {
  Seat seat(R"("lines": [[0]], "rows": 1, "payTable": {}, "reels": [[1]],
      "features": [{"type": "pot", "key": "pot", "wonKey": "won", "start": 50, "grows": 50, "wins": 100}])");
  int64_t paid = 0, money = seat.call.player.Money();
  for (int i = 0; i < 1000; ++i) {
    const int64_t before = seat.Open()["state"]["extra"]["pot"].Integer();
    const Stop stop = seat.Spin().spin.back();
    const int64_t won = stop.extra["won"].Integer();
    if (won > 0) EXPECT_NEAR(double(won), double(before), 1);
    // Without a win the pot doesn't shrink; after one it stands at its start of 50 or above.
    EXPECT_GE(stop.extra["pot"].Integer(), won > 0 ? 50 : before);
    // Adds the win to the expected money in passing, as nothing else is paid here.
    EXPECT_EQ(seat.call.player.Money(), money += won);
    paid += won;
  }
  EXPECT_NEAR(double(paid), 1500, 500);
}

TEST(FeatureTest, JarsPayWhatTheyHold) {
  Seat seat(
      R"("lines": [[0]], "rows": 1, "payTable": {}, "reels": [[5]], "bonus": 5, "bonusGame": {"icons": 1},
      "features": [{"type": "jars", "key": "test.bonusGame", "floors": [4, 5], "money": [1, 2, 3], "multipliers": [2]}])");
  std::set<std::string> picked;
  for (int i = 0; i < 200; ++i) {
    const Json game = seat.Spin().spin.back().extra["test.bonusGame"];
    const auto steps = game["steps"].Items();
    int64_t money = 0, multiplier = 1;
    // Money adds up over the floors, and the multiplier counts once, at the end, wherever it was
    // picked. Money of 3, then a multiplier of 2, then "all" on a floor with 1 and 2 make (3 + 1 +
    // 2) * 2 = 12.
    for (size_t floor = 0; floor < steps.size(); ++floor) {
      const std::string type = steps[floor]["type"].Text();
      picked.insert(type);
      if (type == "money") money += steps[floor]["amount"].Integer();
      if (type == "multiplier") multiplier = steps[floor]["amount"].Integer();
      if (type == "all")
        for (const Json& jar : game["couldBe"].Items()[floor].Items())
          if (jar["type"] == "money") money += jar["amount"].Integer();
    }
    EXPECT_EQ(game["reward"].Integer(), money * multiplier) << game.Write();
  }
  EXPECT_EQ(picked.size(), 4);
}

TEST(FeatureTest, TallIconsHaveActsOfTheirOwn) {
  // In paid spins reel 1 is full of 3 and reel 2 full of 2, so the kiss and the fan find their
  // icons each time. Free spins have other reels, without 2 and 3.
  Seat seat(R"("lines": [[0, 0, 0]], "rows": 2, "wild": 9, "alsoWild": [4], "payTable": {"1": [0, 0, 0, 5]},
      "reels": [[1, 5], [3, 3], [2, 2]], "freeSpinReels": [[1, 5], [1, 5], [4, 4, 1, 5]], "features": [
      {"type": "kiss", "icon": 3, "becomes": 9, "others": [1, 5], "counts": [1], "key": "kiss"},
      {"type": "fan", "icon": 2, "choice": "fan", "key": "held", "feathers": 3, "coins": [2, 4], "freeSpins": [6]},
      {"type": "stroll", "icon": 4, "key": "walks"}])");
  int64_t freeSpins = 0;
  for (int i = 0; i < 60; ++i) {
    const Round round = seat.Spin();
    ASSERT_EQ(round.spin.size(), 2);
    EXPECT_EQ(round.spin[0].extra["kiss"]["animation"].Write(), "[1]");
    const auto wilds = ReadCells(round.spin[0].extra["kiss"]["wilds"]);
    // One wild takes the place of a 1 or 5, and reel 1 keeps its 3s.
    EXPECT_EQ(wilds, FindIcon(round.spin[1], 9));
    EXPECT_EQ(wilds.size(), 1);

    EXPECT_EQ(Json(round.choices).Write(), R"({"fan":[2]})");
    EXPECT_TRUE(seat.Spin().choices.empty()) << "it is open already";
    const auto& fan = *seat.turn.slot.features[1];
    const int64_t money = seat.call.player.Money();
    const Json answer = *fan.Choose(seat.turn, "fan", 7);
    const Json& game = answer["extra"]["held"]["game"];
    EXPECT_EQ(game["couldBe"].Items().size(), 2);
    const bool isSpins = game["reward"]["type"] == "freeSpins";
    EXPECT_EQ(seat.call.player.Money(), money + (isSpins ? 0 : game["reward"]["value"].Integer()));
    EXPECT_EQ(answer["freeSpinsEarned"], isSpins ? 6 : 0);
    freeSpins += answer["freeSpinsEarned"].Integer();
    EXPECT_THROW(fan.Choose(seat.turn, "fan", 7), CommandError);
  }
  // Paid spins don't use up the free ones, so all that the fans gave are still there.
  EXPECT_EQ(seat.state["freeSpinsLeft"].Integer(), freeSpins);

  std::string walk;
  // A 4 that fills reel 2 goes one reel to the left a spin. Filling it takes one of the strip's
  // four offsets, so spins are repeated until a whole walk with nothing after it has been seen.
  for (int i = 0; i < 200 && !walk.contains("[2] [1] [0] null"); ++i)
    walk += seat.Spin(true).spin.back().extra["walks"].Write() + " ";
  EXPECT_TRUE(walk.contains("[2] [1] [0] null")) << walk;
}

}  // namespace backend
