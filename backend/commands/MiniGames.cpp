#include <algorithm>

#include "../Game.h"
#include "Meadow.h"
#include "TreasureHunt.h"

namespace backend {

namespace {

// The games that hide in the meadow of the treasure hunt. A full row of icons opens a round, and stays full
// until the round is over: whoever has left it in the middle finds it again. What it has won is paid at once.
// After it the player may go on for some lanterns, once.
//
// The player's record["miniGames"] holds each game by its number: its "config", which is all that the client
// knows; whether a round "isOpen"; whether the player "mayGoOn" after it; the "scale" by which its coins
// count; and what the picks "hide". "set miniGames.102.next 6" lets the next roll bring a six, or the wheel
// stop at that sector.
using hunt::lantern;

struct Rules {
  int id;
  std::string_view name;  // of its looks
  Json::Object (*begin)(int64_t scale);
  void (*step)(Call& call, Json& game);
  void (*playAgain)(Call& call, Json& game) = nullptr;
  void (*stop)(Call& call, Json& game) = nullptr;  // with what the player has by then
};

// Testers play without the hunt, as often as they like: "set events.miniGames 3600".
const TimedEvent trial{"miniGames",
                       [](const Playing& who) {
                         lantern.Add(who.player, 100);
                         return Json::Object();
                       },
                       [](const Playing&, const Json&) { return Json::Object(); }};

void Require(bool isAllowed) {
  if (!isAllowed) throw CommandError(WrongRequest, "The game doesn't allow this now");
}

int Toss(Call& call, Json& game, int least, int most) {
  const Json wish = std::as_const(game)["next"];
  game.Remove("next");
  const int tossed = least + Draw(call.game.random, size_t(most - least + 1));
  return wish.IsNull() ? tossed : std::clamp(int(wish.Integer()), least, most);
}

void SetOpen(Call& call, Json& game, bool isOpen) {
  game["isOpen"] = isOpen;
  hunt::SetRow(call, int(std::as_const(game)["config"]["id"].Integer()), isOpen);
}
void End(Call& call, Json& game, int64_t coins, bool mayGoOn) {
  call.player.Pay(coins);
  SetOpen(call, game, false);
  game["mayGoOn"] = mayGoOn;
}
void PayToGoOn(Call& call, Json& game, int64_t lanterns) {
  Require(game["mayGoOn"].Truth());
  if (!lantern.Take(call.player, lanterns)) throw CommandError(WrongRequest, "Not enough lanterns");
  game["mayGoOn"] = false;
}

// --- A wheel, which turns once. For some lanterns it turns again, and all of it is worth twice as much.

Json::Array Multiply(Json::Array sums, int64_t scale) {
  for (Json& sum : sums) sum = sum.Integer() * scale;
  return sums;
}

Json::Object BeginWheel(int64_t scale) {
  const Json::Array sectors = Multiply({10, 20, 40, 10, 30, 100, 10, 20, 50, 16, 24, 200}, scale);
  return {{"sectors", sectors}, {"winSectorId", 0}, {"vipCurrency", lantern.id}, {"vipPrice", 5}};
}

void TurnWheel(Call& call, Json& game) {
  Json& config = game["config"];
  const bool isFree = game["isOpen"].Truth();
  if (!isFree) PayToGoOn(call, game, config["vipPrice"].Integer());
  const Json::Array sectors = config["sectors"].Items();
  const int won = Toss(call, game, 0, int(sectors.size()) - 1);
  End(call, game, sectors[size_t(won)].Integer(), isFree);
  config["sectors"] = Multiply(sectors, 2);
  config["winSectorId"] = won;
}

// --- Twelve hats, three of which the player lifts. The second time they hide twice as much.

constexpr int lifts = 3;

Json::Object BeginPicks(int64_t) {
  return {{"opened", Json::Array()}, {"couldBe", Json::Array()},       {"futureRewards", Json::Array()},
          {"stepsCount", lifts},     {"tryAgainCurrency", lantern.id}, {"tryAgainPrice", 10},
          {"multiplier", 2.0}};
}

Json::Array Shuffle(Call& call, Json::Array amounts) {
  std::ranges::shuffle(amounts, call.game.random);
  return amounts;
}

// A hat that is lifted stays so: whoever asks again after a lost answer gets nothing more.
void LiftHat(Call& call, Json& game) {
  if (std::as_const(game)["hide"].IsNull())
    game["hide"] =
        Shuffle(call, Multiply({4, 4, 4, 6, 6, 8, 10, 10, 12, 16, 24, 40}, game["scale"].Integer(1)));
  const Json::Array hidden = game["hide"].Items();
  const int64_t hat = call.arguments["data"]["item_id"].Integer(-1);
  if (hat < 0 || hat >= int64_t(hidden.size())) throw CommandError(WrongRequest, "There is no such hat");
  Json& config = game["config"];
  const auto isLifted = [&config](int64_t id) {
    return std::ranges::any_of(config["opened"].Items(), [id](const Json& one) { return one["id"] == id; });
  };
  if (isLifted(hat)) return;
  Require(game["isOpen"].Truth());
  config["opened"].Add(Json::Object{{"id", hat}, {"reward", hidden[size_t(hat)]}});
  const int64_t left = config["stepsCount"].Integer() - 1;
  config["stepsCount"] = left;
  if (left > 0) return;

  const bool isFirst = !game["isSecond"].Truth();
  int64_t coins = 0;
  for (const Json& one : std::as_const(config)["opened"].Items()) coins += one["reward"].Integer();
  for (size_t i = 0; i < hidden.size(); ++i) {
    if (!isLifted(int64_t(i))) config["couldBe"].Add(hidden[i]);
    if (isFirst) config["futureRewards"].Add(2 * hidden[i].Integer());
  }
  End(call, game, coins, isFirst);
}

void HideAgain(Call& call, Json& game) {
  Json& config = game["config"];
  PayToGoOn(call, game, config["tryAgainPrice"].Integer());
  game["hide"] = Shuffle(call, config["futureRewards"].Items());
  game["isSecond"] = true;
  for (const char* const list : {"opened", "couldBe", "futureRewards"}) config[list] = Json::Array();
  config["stepsCount"] = lifts;
  SetOpen(call, game, true);
}

// --- A climb by the dice. The higher, the more the first prize is worth; too high, and only that is left.

constexpr int rolls = 3;

Json::Object BeginStairs(int64_t scale) {
  return {{"stepsCount", rolls},
          {"currentPos", 0},
          {"roll", 0},
          {"startPrize", 2 * scale},
          {"multipliers", Json::Array{1, 2, 3, 4, 6, 8, 10, 15, 20, 25, 50, 100}},
          {"tryAgainCurrency", lantern.id},
          {"tryAgainPrice", 10}};
}

void Climb(Call& call, Json& game) {
  Require(game["isOpen"].Truth());
  Json& config = game["config"];
  const Json::Array multipliers = config["multipliers"].Items();
  const int64_t prize = config["startPrize"].Integer(), top = int64_t(multipliers.size());
  const int roll = Toss(call, game, 1, 6);
  const int64_t place = config["currentPos"].Integer() + roll, left = config["stepsCount"].Integer() - 1;
  config["roll"] = roll;
  config["currentPos"] = place;
  config["stepsCount"] = left;
  if (place > top)
    End(call, game, prize, config["tryAgainPrice"].Integer() > 0);
  else if (place == top || left == 0)
    End(call, game, prize * multipliers[size_t(place - 1)].Integer(), false);
}

// The first prize of the fall goes back. A second fall is the last.
void ClimbAgain(Call& call, Json& game) {
  Json& config = game["config"];
  const int64_t prize = config["startPrize"].Integer();
  Require(call.player.Money() >= prize);
  PayToGoOn(call, game, config["tryAgainPrice"].Integer());
  call.player.Pay(-prize);
  config["stepsCount"] = rolls;
  config["currentPos"] = config["roll"] = config["tryAgainPrice"] = 0;
  SetOpen(call, game, true);
}

void StopClimbing(Call& call, Json& game) {
  Json& config = game["config"];
  const int64_t place = config["currentPos"].Integer();
  Require(game["isOpen"].Truth() && place > 0);
  const Json::Array multipliers = config["multipliers"].Items();
  End(call, game, config["startPrize"].Integer() * multipliers[size_t(place - 1)].Integer(), false);
  config["stepsCount"] = 0;
}

// --- What is asked of all of them

constexpr Rules games[] = {
    {Meadow::wheel, "TreasureHuntWOF", BeginWheel, TurnWheel},
    {Meadow::picks, "TreasureHuntMysteryPicks", BeginPicks, LiftHat, HideAgain},
    {Meadow::stairs, "TreasureHuntReachTheTop", BeginStairs, Climb, ClimbAgain, StopClimbing}};

const Rules& RulesOf(const Call& call) {
  const auto* const found = std::ranges::find(games, call.arguments["id"].Integer(), &Rules::id);
  if (found == std::end(games)) throw CommandError(WrongRequest, "There is no such game");
  return *found;
}
Json& GameOf(Call& call) { return call.player.record["miniGames"][std::to_string(RulesOf(call).id)]; }

Json::Object Reply(Call& call) { return {{"config", GameOf(call)["config"]}}; }

Json::Object Begin(Call& call) {
  const Rules& rules = RulesOf(call);
  Json& game = GameOf(call);
  if (!game["isOpen"].Truth() && (trial.Find(call) || hunt::HasFullRow(call, rules.id))) {
    const int64_t scale = call.player.Scale();
    Json::Object config = rules.begin(scale);
    config["id"] = rules.id;
    config["name"] = rules.name;
    game = Json::Object{{"config", config}, {"isOpen", true}, {"scale", scale}};
  }
  Require(!std::as_const(game)["config"].IsNull());
  return Reply(call);
}

template <auto action>
Json::Object Do(Call& call) {
  const auto act = RulesOf(call).*action;
  Require(act && !std::as_const(GameOf(call))["config"].IsNull());
  act(call, GameOf(call));
  return Reply(call);
}

const Commands commands{{"miniGames.miniGameConfig", Begin},
                        {"miniGames.makeStep", Do<&Rules::step>},
                        {"miniGames.playAgain", Do<&Rules::playAgain>},
                        {"miniGames.claimReward", Do<&Rules::stop>}};

}  // namespace

bool hunt::IsRoundOpen(const Playing& who, int game) {
  return std::as_const(who.player.record)["miniGames"][std::to_string(game)]["isOpen"].Truth();
}

}  // namespace backend
