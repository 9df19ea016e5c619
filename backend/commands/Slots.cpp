#include <algorithm>

#include "../Commands.h"
#include "../Game.h"

namespace backend {

// A player's state in a slot is record["slots"][NAME]: "token", "offsets", "isFree", "freeSpinsLeft", "bet"
// and "lastSpinAt". An open bonus game adds "bonusGame": {"picksLeft", "coins"}.

static const Slot& RequireSlot(const Call& call) {
  const Slot& slot = call.game.GetSlot(call.arguments["slot"].Text());
  if (slot.level > call.player.Level()) throw CommandError(WrongRequest, "Slot opens at a higher level");
  return slot;
}

static Json& RequireState(Call& call, const Slot& slot) {
  Json& state = call.player.record["slots"][slot.name];
  if (state["token"].IsNull() || state["token"] != call.arguments["token"])
    throw CommandError(WrongRequest, "Wrong token");
  return state;
}

static int64_t TotalBet(const Slot& slot, const Json& state) {
  return state["bet"].Integer() * int64_t(slot.lines.size());
}

static Json::Object DescribeSlot(const Slot& slot, const Json& state, int level) {
  Json::Array payTable;
  for (const auto& [icon, multipliers] : slot.payTable)
    payTable.push_back(Json::Object{{"figure", icon}, {"multipliers", multipliers}});
  return {{"slot", slot.name},
          {"paytable", payTable},
          {"paylineMap", slot.lines},
          {"paylineMapFreeSpin", slot.lines},
          {"reelMap", slot.strips},
          {"reelMapFreeSpin", slot.freeStrips},
          {"availableBets", slot.BetsAt(level)},
          {"jackpotBets", Json::Array()},
          {"betsWindowBets", Json::Array()},
          {"jackpotConfiguration", Json::Array{Json::Object{{"slot", slot.name}, {"amount", 0}}}},
          {"lastBet", state["bet"]},
          {"specialIcons", Json::Object{{"bonus", slot.bonus}, {"scatter", slot.scatter}}}};
}

static Json::Object Configure(Call& call) {
  const Slot& slot = RequireSlot(call);
  Json& state = call.player.record["slots"][slot.name];
  if (state["token"].IsNull()) {
    state = Json::Object{{"token", call.game.MakeSecret()},
                         {"offsets", std::vector(slot.strips.size(), 0)},
                         {"isFree", false},
                         {"freeSpinsLeft", 0},
                         {"bet", slot.BetsAt(call.player.Level()).front()}};
  }
  const bool free = state["isFree"].Truth() && state["freeSpinsLeft"].Integer() > 0;
  Json::Object saved{{"isFreeSpinResult", free},
                     {"freeSpinsLeft", state["freeSpinsLeft"]},
                     {"offsets", state["offsets"]},
                     {"map", slot.IconsOf({.offsets = state["offsets"].Integers()}, free)}};
  if (const Json& game = state["bonusGame"]; !game.IsNull()) {
    saved["choices"] = Json::Object{{"bonusGame", slot.prizes}};
    saved["extra"] = Json::Object{{slot.theme + ".lastBet", TotalBet(slot, state)},
                                  {slot.theme + ".bonusGameStepsLeft", game["picksLeft"]},
                                  {slot.theme + ".bonusGameReward", game["coins"]}};
  }
  return {{"token", state["token"]},
          {"configuration", DescribeSlot(slot, state, call.player.Level())},
          {"state", saved}};
}

static Json::Object DescribeStop(const Slot& slot, const Stop& stop, int64_t bet, bool free) {
  Json::Array wins;
  for (const auto& line : stop.lines) {
    wins.push_back(Json::Object{{"ltr", true},
                                {"line", slot.lines[line.id]},
                                {"reward", line.reward * bet},
                                {"matches", line.matches},
                                {"lineId", line.id}});
  }
  return {{"isFreeSpinResult", free},
          {"offsets", stop.offsets},
          {"map", slot.IconsOf(stop, free)},
          {"reward", stop.reward * bet},
          {"intrigueReels", slot.ThrillingReels(stop, free)},
          {"sequences", wins}};
}

// Pays for each level gained and tells the client of it.
static Json::Array LevelUp(Call& call, const Slot& slot, int oldLevel) {
  Json::Array notifications;
  for (int level = oldLevel + 1; level <= call.player.Level(); ++level) {
    Json::Array newSlots;
    for (const auto& [name, other] : call.game.slots)
      if (other.level == level) newSlots.push_back(name);
    call.player.Pay(RewardOf(level));
    notifications.push_back(Json::Object{{"type", "levelUp"},
                                         {"level", level},
                                         {"reward", RewardOf(level)},
                                         {"availableBets", slot.BetsAt(level)},
                                         {"newAvailableSlots", newSlots}});
  }
  return notifications;
}

static Json::Object Spin(Call& call) {
  const Slot& slot = RequireSlot(call);
  Json& state = RequireState(call, slot);
  if (!state["bonusGame"].IsNull()) throw CommandError(WrongRequest, "Slot is in pending state.");

  // Free spins are played at the bet that won them.
  const bool free = state["freeSpinsLeft"].Integer() > 0;
  const int level = call.player.Level();
  if (!free) {
    const int64_t bet = call.arguments["bet"].Integer();
    const int64_t cost = bet * int64_t(slot.lines.size());
    if (!std::ranges::count(slot.BetsAt(level), bet)) throw CommandError(WrongRequest, "Unknown bet");
    if (cost > call.player.Money()) throw CommandError(WrongRequest, "Not enough money");
    call.player.Pay(-cost);
    call.player.record["exp"] = call.player.record["exp"].Integer() + cost;
    state["bet"] = bet;
  }

  const int64_t bet = state["bet"].Integer();
  int64_t freeSpinsLeft = state["freeSpinsLeft"].Integer() - free;
  Json::Array spins;
  Json::Object choices;
  for (const Stop& stop : call.game.Spin(slot, free)) {
    call.player.Pay(stop.reward * bet);
    freeSpinsLeft += stop.freeSpins;
    if (stop.bonusGame) {
      choices["bonusGame"] = slot.prizes;
      state["bonusGame"] = Json::Object{{"picksLeft", slot.picks}, {"coins", 0}};
    }
    state["offsets"] = stop.offsets;
    spins.push_back(DescribeStop(slot, stop, bet, free));
  }
  for (Json& spin : spins) spin["freeSpinsLeft"] = freeSpinsLeft;
  state["isFree"] = free;
  state["freeSpinsLeft"] = freeSpinsLeft;
  state["lastSpinAt"] = call.now;
  call.player.record["lastSlot"] = slot.name;
  call.player.record["lastActivityAt"] = WriteMoment(call.now);
  Json::Array notifications = LevelUp(call, slot, level);
  return {{"isFreeSpinResult", free},
          {"freeSpinsLeft", freeSpinsLeft},
          {"spins", std::move(spins)},
          {"user", call.game.ProfileOf(call.player)},
          {"notifications", std::move(notifications)},
          {"choices", std::move(choices)}};
}

// One pick in the bonus game: the player chose a row, chance takes one of its prizes. The sum is paid with
// the last one; the client adds it to the balance itself, so that the reply needs no profile.
static Json::Object Choose(Call& call) {
  const Slot& slot = RequireSlot(call);
  Json& state = RequireState(call, slot);
  Json& game = state["bonusGame"];
  const int64_t row = call.arguments["value"].Integer(-1);
  if (game.IsNull() || call.arguments["key"] != "bonusGame")
    throw CommandError(WrongRequest, "Nothing to choose");
  if (row < 0 || row >= int64_t(slot.prizes.size())) throw CommandError(WrongRequest, "No such choice");

  const auto& prizes = slot.prizes[row];
  const int index = Draw(call.game.random, prizes.size());
  const int64_t coins = game["coins"].Integer() + prizes[index] * TotalBet(slot, state);
  const int64_t picksLeft = game["picksLeft"].Integer() - 1;
  game["coins"] = coins;
  game["picksLeft"] = picksLeft;
  if (picksLeft == 0) {
    call.player.Pay(coins);
    state.Remove("bonusGame");
  }
  return {{"coins", coins}, {"index", index}, {"notifications", Json::Array()}};
}

static Json::Object List(Call& call) {
  const Json played = call.player.record["slots"];
  Json::Array slots, vipSlots;
  for (const auto& [name, slot] : call.game.slots) {
    (slot.vip ? vipSlots : slots)
        .push_back(Json::Object{{"name", name},
                                {"level", slot.level},
                                {"isAvailable", slot.level <= call.player.Level()},
                                {"position", slot.position},
                                {"displayName", slot.displayName},
                                {"lastSpinAt", played[name]["lastSpinAt"].Integer()}});
  }
  return {{"slots", slots}, {"vipSlots", vipSlots}, {"nextSlot", {}}};
}

static const Commands commands{
    {"slot.slots", List}, {"slot.configuration", Configure}, {"slot.spin", Spin}, {"slot.choose", Choose}};

}  // namespace backend
