#include <algorithm>

#include "../Events.h"
#include "../Game.h"
#include "Reminders.h"

namespace backend {

namespace {

// Each pack of coins brings a turn of the wheel, which may win a part of a toy. A toy with all its parts
// pays, and all toys together open the chest. The event's state holds by the toys' names how many "parts"
// there are and which are "claimed"; the results of the "spins" that the player is yet to see, by the toy's
// id, or 0 for nothing; and whether the chest "isClaimed", too.

struct Toy {
  const char *name, *english, *russian;
  int64_t goal, coins;
};
constexpr Toy toys[] = {{"boat", "Boat", "Кораблик", 2, 50'000},
                        {"train", "Train", "Паровозик", 3, 120'000},
                        {"duck", "Duck", "Уточка", 4, 250'000}};  // their ids count from 1
constexpr int64_t chestCoins = 1'000'000;

struct Pack {
  const char* product;
  double price;
  int64_t coins;
  int percentage;
};
constexpr Pack packs[] = {
    {"gatcha_1", 1.99, 130'000, 30}, {"gatcha_2", 4.99, 450'000, 50}, {"gatcha_3", 9.99, 1'275'000, 70}};

Json::Object Begin(const Playing&) {
  Json parts, claimed;
  for (const Toy& toy : toys) {
    parts[toy.name] = 0;
    claimed[toy.name] = false;
  }
  return {{"parts", parts}, {"claimed", claimed}, {"spins", Json::Array()}, {"isClaimed", false}};
}

const Toy* FindToy(int64_t id) { return id >= 1 && id <= int64_t(std::size(toys)) ? &toys[id - 1] : nullptr; }
bool IsFull(const Json& state, const Toy& toy) { return state["parts"][toy.name].Integer() >= toy.goal; }
bool HasAll(const Json& state) {
  return std::ranges::all_of(toys, [&](const Toy& toy) { return state["claimed"][toy.name].Truth(); });
}

Json::Object Describe(const Playing& who, const Json& state) {
  const bool isRussian = who.player.IsRussian();
  Json::Array puzzles, purchases, balance;
  for (const Toy& toy : toys)
    puzzles.push_back(Json::Object{{"idPuzzle", int64_t(puzzles.size()) + 1},
                                   {"title", isRussian ? toy.russian : toy.english},
                                   {"description", ""},
                                   {"goal", toy.goal},
                                   {"progress", state["parts"][toy.name]},
                                   {"rewardMoney", toy.coins},
                                   {"isWin", IsFull(state, toy)},
                                   {"isClaimed", state["claimed"][toy.name]}});
  for (const Pack& pack : packs) purchases.push_back(Products::CardOf(Products::Get(pack.product)));
  for (int sector = 1; sector <= 12; ++sector) balance.push_back(sector % 4);
  const Json::Array& spins = state["spins"].Items();
  const Json result = spins.empty() ? Json(-1) : spins.front();
  return {{"name", "Classic"},
          {"description", ""},
          {"rewardMoney", chestCoins},
          {"isBuying", false},
          {"isClaimed", state["isClaimed"]},
          {"isWin", HasAll(state)},
          {"puzzles", puzzles},
          {"purchases", purchases},
          {"fortuneWheel", Json::Object{{"balance", balance}, {"resultSpin", result}}}};
}

// The player has seen the first of the waiting turns.
void TakeTurn(Json& state) {
  Json::Array spins = state["spins"].Items();
  if (spins.empty()) return;
  const Toy* const toy = FindToy(spins.front().Integer());
  spins.erase(spins.begin());
  state["spins"] = spins;
  if (toy && !IsFull(state, *toy)) state["parts"][toy->name] += 1;
}
void TakeAllTurns(Json& state) {
  while (!std::as_const(state)["spins"].Items().empty()) TakeTurn(state);
}

bool PayToy(Player& player, Json& state, const Toy& toy) {
  if (!IsFull(state, toy) || state["claimed"][toy.name].Truth()) return false;
  state["claimed"][toy.name] = true;
  player.Pay(toy.coins);
  return true;
}

bool PayChest(Player& player, Json& state) {
  if (!HasAll(state) || state["isClaimed"].Truth()) return false;
  state["isClaimed"] = true;
  player.Pay(chestCoins);
  return true;
}

// What was won and paid for is the player's, though they haven't looked.
void Settle(const Playing& who, Json& state) {
  TakeAllTurns(state);
  for (const Toy& toy : toys) PayToy(who.player, state, toy);
  PayChest(who.player, state);
}

const TimedEvent gatcha{"gatcha", Begin, Describe, "endIn", Settle};

Json::Object Reply(Call& call) { return gatcha.Reply(call); }

Json::Object ClaimSpin(Call& call) {
  TakeTurn(gatcha.Require(call));
  return Reply(call);
}

Json::Object ClaimReward(Call& call) {
  Json& state = gatcha.Require(call);
  const int64_t id = call.arguments["idPuzzle"].Integer();
  const Toy* const toy = FindToy(id);
  if (!(toy ? PayToy(call.player, state, *toy) : id == 0 && PayChest(call.player, state)))
    throw CommandError(WrongRequest, "There is nothing to collect");
  return Reply(call);
}

// One turn in four wins nothing. The others win what is missing, also after those that still wait. What a
// turn wins after the event's end is settled with the rest.
Json::Object AddTurn(Purchase& purchase) {
  Json* const state = gatcha.FindForPaid(purchase);
  if (!state) return {};
  Json after = *state;
  TakeAllTurns(after);
  std::vector<int64_t> missing;
  for (int64_t id = 1; const Toy* toy = FindToy(id); ++id)
    if (!IsFull(after, *toy)) missing.push_back(id);
  if (missing.empty()) return {};
  Random& random = purchase.game.random;
  std::ranges::shuffle(missing, random);
  const bool isBlank = std::uniform_int_distribution(1, 4)(random) == 1;
  Json::Array spins = (*state)["spins"].Items();
  spins.push_back(isBlank ? 0 : missing.front());
  (*state)["spins"] = spins;
  return {};
}

Product ProductOf(const Pack& pack) {
  return {.id = pack.product,
          .price = pack.price,
          .card = {{"coins", pack.coins}, {"plusPercentage", pack.percentage}, {"show_window", true}},
          .give = AddTurn};
}

const Products products{packs, ProductOf};
const Commands commands{{"eventGatcha.configuration", Reply},
                        {"eventGatcha.startBuy", Reply},
                        {"eventGatcha.claimSpin", ClaimSpin},
                        {"eventGatcha.claimReward", ClaimReward}};
const Reminders reminders{{"gatcha_endingsoon_reminder",
                           {"The toymaker closes soon (alarm_clock)", "Have a last look at his bench!"},
                           {"Игрушечник скоро закроется (alarm_clock)", "Загляните к нему напоследок!"}}};

}  // namespace

}  // namespace backend
