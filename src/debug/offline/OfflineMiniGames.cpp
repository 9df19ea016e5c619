/*
 * Plays the server of the three mini games: a wheel, hats and stairs. Each keeps its own state in
 * Games between commands. A command finds its game by id, acts on it and replies with the game's
 * full description; Step also clears the icons in the hunt that led to the game. Further tries are
 * paid in lanterns from OfflineInventory.
 */
#include <algorithm>
#include <array>
#include <map>
#include <stdexcept>

#include "OfflineHunt.h"
#include "OfflineInventory.h"
#include "debug/OfflineServer.h"
#include "engine/World.h"
#include "events/mini_games/MiniGameConfigs.h"

namespace debug {

using namespace engine;
using namespace events::mini_games;
using framework::JsonArray;
using framework::JsonObject;

namespace {

constexpr int lantern = OfflineInventory::lantern;
constexpr int64_t priceOfSecondTry = 10;
constexpr size_t places = 12;  // sectors, hats or leaves

// The games of the meadow. Who can't pay for a further try gets it all the same.
class OfflineMiniGame {
 public:
  virtual ~OfflineMiniGame() = default;
  // Reads the state without changing it, so the handlers may call it at whatever moment the reply
  // should show.
  virtual JsonObject Describe() const = 0;
  virtual void Enter() = 0;
  virtual void Step(const JsonObject& data) = 0;
  virtual void AfterStep() {}  // once the player knows of it
  virtual void PlayAgain() {}
  virtual void Collect() {}
};

// Turns for nothing once. From then on all is worth twice as much.
class OfflineWheel : public OfflineMiniGame {
 public:
  JsonObject Describe() const override {
    return {{"name", "TreasureHuntWOF"}, {"id", WOF_MINI_GAME_ID}, {"sectors", _sectors},
            {"winSectorId", _won},       {"vipCurrency", lantern}, {"vipPrice", price}};
  }
  // Each entry draws new sectors and gives the free turn back. Before the first entry all sectors
  // are 0.
  void Enter() override {
    for (int64_t& sector : _sectors) sector = World::Current().random.Range(1000, 1'000'000);
    _isFirst = true;
  }
  void Step(const JsonObject&) override {
    // Exchange lets only the first turn after Enter take this branch. The sectors are doubled
    // before the draw, so the free turn already wins a doubled prize.
    if (std::exchange(_isFirst, false))
      for (int64_t& sector : _sectors) sector *= 2;
    else
      OfflineInventory::Current().Spend(lantern, price);
    _won = World::Current().random.Range(0, int(places));
  }

 private:
  static constexpr int64_t price = 5;
  std::vector<int64_t> _sectors = std::vector<int64_t>(places);
  int _won = 0;
  bool _isFirst = true;
};

// Three of twelve hats. The first one that is lifted holds the first prize, whichever it is.
class OfflineHats : public OfflineMiniGame {
 public:
  OfflineHats() {
    constexpr float least = 10'000, most = 100'000'000;
    for (int64_t& prize : _prizes) prize = int64_t(World::Current().random.Range(least, most));
  }
  JsonObject Describe() const override {
    JsonArray opened;
    int64_t reward = 0;
    // The reward is the sum of the lifted hats, reckoned anew for each reply.
    for (const auto& [hat, prize] : _opened) {
      opened.Add(JsonObject{{"id", hat}, {"reward", prize}});
      reward += prize;
    }
    return {{"name", "TreasureHuntMysteryPicks"},
            {"id", MYSTERY_PICKS_MINI_GAME_ID},
            {"stepsCount", _left},
            {"reward", reward},
            {"futureRewards", _isFirstTry ? _prizes : std::vector<int64_t>()},
            {"opened", opened},
            {"couldBe", _others},
            {"tryAgainCurrency", lantern},
            {"tryAgainPrice", priceOfSecondTry},
            {"multiplier", float(factor)}};
  }
  void Enter() override {
    // With lifts left, entering again goes on with the same try.
    if (_left < 1) Begin();
  }
  void Step(const JsonObject& data) override {
    if (_left < 1) throw std::runtime_error("No hat can be lifted any more");
    // The index follows the number of lifts, not the hat: with 3, 2 and 1 left it is 0, 1 and 2.
    _opened[data.GetInt("item_id")] = _prizes[size_t(lifts - _left)];
    if (--_left > 0) return;
    // The nine prizes that weren't won are kept before doubling, so that they match the ones just
    // lifted. The doubled ones serve the next try: a prize of 50,000 becomes 100,000, and 200,000
    // after another full try.
    _others.assign(_prizes.begin() + lifts, _prizes.end());
    for (int64_t& prize : _prizes) prize *= factor;
  }
  void AfterStep() override {
    // Waits until the last reply is made, which must still tell which try it was. PlayAgain sets
    // it back to false if the player goes on.
    if (_left == 0) _isFirstTry = true;
  }
  void PlayAgain() override {
    _isFirstTry = false;
    Begin();
    OfflineInventory::Current().Spend(lantern, priceOfSecondTry);
  }

 private:
  static constexpr int lifts = 3, factor = 2;
  // Clears the last try but not the prizes, which keep their doubled worth.
  void Begin() {
    _left = lifts;
    _opened.clear();
    _others.clear();
  }

  int _left = lifts;
  bool _isFirstTry = true;
  std::map<int, int64_t> _opened;
  std::vector<int64_t> _others;
  std::vector<int64_t> _prizes = std::vector<int64_t>(places);
};

// The die shows five or six, so that two rolls may lead to the top, and a third beyond it.
class OfflineStairs : public OfflineMiniGame {
 public:
  JsonObject Describe() const override {
    // Place 11 is the top: 400,000 * 100 = 40,000,000. From 12 on there is no multiplier, and the
    // prize falls back to the first one.
    const int64_t prize = _place < int(places) ? firstPrize * multipliers[size_t(_place)] : firstPrize;
    return {{"name", "TreasureHuntReachTheTop"},
            {"id", REACH_THE_TOP_MINI_GAME_ID},
            {"stepsCount", _left},
            {"reward", prize},
            {"currentPos", _place},
            {"roll", _roll},
            {"startPrize", firstPrize},
            {"multipliers", std::vector<int>(multipliers.begin(), multipliers.end())},
            {"tryAgainCurrency", lantern},
            {"tryAgainPrice", priceOfSecondTry}};
  }
  void Enter() override {
    if (_left < 1) Collect();
  }
  void Step(const JsonObject&) override {
    if (_left < 1) throw std::runtime_error("No roll is left");
    --_left;
    // Gives 5 or 6, as the upper bound is left out. 5 + 6 reaches the top, 5 + 5 stops one short,
    // and 6 + 6 is one beyond.
    _roll = World::Current().random.Range(5, 7);
    _place += _roll;
  }
  void AfterStep() override {
    // Twelve is the one place beyond the top with a roll still left. After a third roll the place
    // is 15 or more, but then no roll is left and Enter starts anew.
    if (_place == int(places)) Collect();
  }
  void PlayAgain() override {
    Collect();
    OfflineInventory::Current().Spend(lantern, priceOfSecondTry);
  }
  // Puts the player back at the bottom with all rolls. Enter, AfterStep and PlayAgain use it for
  // this as well.
  void Collect() override {
    _left = rolls;
    _place = _roll = 0;
  }

 private:
  static constexpr int rolls = 3;
  static constexpr int64_t firstPrize = 400'000;
  // One for each place, so its length must stay equal to places.
  static constexpr std::array<int, places> multipliers{1, 2, 3, 4, 6, 8, 10, 15, 20, 25, 50, 100};
  int _left = rolls, _place = 0, _roll = 0;
};

struct Games {
  OfflineWheel wheel;
  OfflineHats hats;
  OfflineStairs stairs;
};
const PerWorld<Games> games;

// Throws on an unknown id before a game has been touched.
OfflineMiniGame& Find(int id) {
  switch (id) {
    case WOF_MINI_GAME_ID:
      return games->wheel;
    case MYSTERY_PICKS_MINI_GAME_ID:
      return games->hats;
    case REACH_THE_TOP_MINI_GAME_ID:
      return games->stairs;
    default:
      throw std::invalid_argument("There is no such game");
  }
}

// Makes a handler from a method without arguments. The call through the pointer is still virtual,
// so the game's own override runs, and the reply shows the state after it.
template <auto action>
JsonObject Do(const JsonObject& arguments) {
  OfflineMiniGame& game = Find(arguments.GetInt("id"));
  (game.*action)();
  return {{"config", game.Describe()}};
}

JsonObject Step(const JsonObject& arguments) {
  const int id = arguments.GetInt("id");
  OfflineMiniGame& game = Find(id);
  // Throws when no try is left, and then the icons below stay unspent.
  game.Step(arguments.GetObject("data", {}));
  SpendIconsOf(id);
  // Described before AfterStep, which may already put the game back: a player who rolled 6 + 6
  // must still see place 12, not 0.
  const JsonObject reply{{"config", game.Describe()}};
  game.AfterStep();
  return reply;
}

const std::vector<OfflineCommand> commands{{"miniGames.miniGameConfig", Do<&OfflineMiniGame::Enter>},
                                           {"miniGames.makeStep", Step},
                                           {"miniGames.playAgain", Do<&OfflineMiniGame::PlayAgain>},
                                           {"miniGames.claimReward", Do<&OfflineMiniGame::Collect>}};
const OfflineFeature alone("mini_games", commands), inHunt("hunt", commands);

}  // namespace

}  // namespace debug
