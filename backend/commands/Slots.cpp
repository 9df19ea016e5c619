/*
 * Opens slots for a player, plays their spins, answers their choices and lists them. Open hands
 * out the token that Spin and Choose demand, and all three work on the same state in the player's
 * record. A spin runs from its cost through wish, round and settlement to level rewards and
 * listeners, and the later steps rely on what the earlier ones have changed. Features and theme
 * take part in opening and choosing, and the listeners hear of spins and of picks that aren't
 * wagers.
 */
#include <algorithm>
#include <utility>

#include "../Commands.h"
#include "../Game.h"
#include "../Quests.h"
#include "../Rewards.h"
#include "../slots/Feature.h"
#include "../slots/SlotPass.h"
#include "../slots/SpinListener.h"
#include "../slots/Theme.h"
#include "Jackpot.h"

namespace backend {

// The player's record["slots"][NAME] holds "token", "offsets", "map" (the icons that were last shown),
// "isFree", "freeSpinsLeft", "bet", "chosenBet" and "lastSpinAt", and what the slot's features and theme add.

static const Slot& RequireSlot(Call& call) {
  const Slot& slot = call.game.GetSlot(call.arguments["slot"].Text());
  if (!SlotPass::IsOpen(call, slot)) throw CommandError(WrongRequest, "Slot opens at a higher level");
  return slot;
}

// The state is the one in the record itself, so what a handler changes through the turn is kept.
static Turn RequireTurn(Call& call) {
  const Slot& slot = RequireSlot(call);
  Json& state = call.player.record["slots"][slot.name];
  // The test for null comes first, because a slot that was never opened has no token and a request
  // without one would otherwise match it.
  if (state["token"].IsNull() || state["token"] != call.arguments["token"])
    throw CommandError(WrongRequest, "Wrong token");
  return {call, slot, state};
}

// Free spins have strips of their own but share the paylines, which is why the same lines are sent
// under two keys.
static Json::Object DescribeSlot(const Slot& slot, const Json& lastBet, int level) {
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
          {"lastBet", lastBet},
          {"specialIcons", Json::Object{{"bonus", slot.bonus}, {"scatter", slot.scatter}}}};
}

// The reels as the player left them, if they still have that form.
static Json MapOf(const Turn& turn, bool free) {
  // The icons at the saved offsets give the form that the slot has now and stand in when the last
  // map doesn't fit it. A map with three rows in a reel is dropped once the slot has four.
  const auto map = turn.slot.StopAt(turn.state["offsets"].Integers(), free).icons;
  const Json& last = std::as_const(turn.state)["map"];
  const auto hasAllRows = [&](const Json& reel) { return int(reel.Items().size()) == turn.slot.rows; };
  const bool fits = last.Items().size() == map.size() && std::ranges::all_of(last.Items(), hasAllRows);
  return fits ? last : Json(map);
}

// The one that the player has chosen, not what a quest has asked for. What is still open goes on at its own.
static Json BetToOpenWith(const Turn& turn) {
  const Json& state = turn.state;
  // A slot is at rest when neither free spins nor a bonus game are waiting. Otherwise the running
  // bet is shown, even if the player has since chosen another.
  const bool isAtRest = state["freeSpinsLeft"].Integer() < 1 && state["bonusGame"].IsNull();
  if (!isAtRest) return state["bet"];
  if (!state["chosenBet"].IsNull()) return state["chosenBet"];
  return turn.slot.BetsAt(turn.call.player.Level()).front();
}

static Json::Object Open(Call& call) {
  const Slot& slot = RequireSlot(call);
  Json& state = call.player.record["slots"][slot.name];
  // The rules may have changed since the last visit.
  if (state["token"].IsNull() || state["offsets"].Items().size() != slot.strips.size()) {
    // This replaces the whole state, so the last map, the chosen bet and any free spins go with
    // it. It happens on the first visit and when the number of reels has changed, for example from
    // five saved offsets to six strips. Otherwise the token stays the same from visit to visit.
    state = Json::Object{{"token", call.game.MakeSecret()},
                         {"offsets", std::vector(slot.strips.size(), 0)},
                         {"isFree", false},
                         {"freeSpinsLeft", 0},
                         {"bet", slot.BetsAt(call.player.Level()).front()}};
  }
  // With no free spins left the usual strips are shown, even if "isFree" is still set.
  const bool free = state["isFree"].Truth() && state["freeSpinsLeft"].Integer() > 0;
  if (call.arguments["initialRequest"].Truth()) call.player.record["openedAtLevel"] = call.player.Level();
  Turn turn{call, slot, state};
  Json configuration = DescribeSlot(slot, BetToOpenWith(turn), call.player.Level());
  Jackpot::Describe(call, slot, configuration);
  Json savedState = Json::Object{{"isFreeSpinResult", free},
                                 {"freeSpinsLeft", state["freeSpinsLeft"]},
                                 {"offsets", state["offsets"]},
                                 {"map", MapOf(turn, free)}};
  // Offers that are still open are sent again, so the player can answer them after coming back.
  for (const auto& [key, offer] : std::as_const(state)["offers"].Members())
    savedState["choices"][key] = offer;
  // Features and theme write into the same two objects, and the theme comes last, so it can change
  // what the features have put there.
  for (const auto& feature : slot.features) feature->OnOpen(turn, configuration, savedState);
  Theme::Find(slot.theme).OnOpen(turn, configuration, savedState);
  // The windows are copied before they are removed from the record, so they are shown at one
  // opening and not at the next.
  if (const Json windows = std::as_const(call.player.record)["vip"]["windows"]; !windows.IsNull()) {
    savedState["extra"]["windows"] = windows;
    call.player.record["vip"].Remove("windows");
  }
  return {{"token", state["token"]}, {"configuration", configuration}, {"state", savedState}};
}

static Json::Object DescribeStop(const Turn& turn, const Stop& stop, bool free) {
  // The rewards of a stop are multiples of the bet: a line worth 5 at a bet of 200 is sent as
  // 1000.
  const int64_t bet = turn.state["bet"].Integer();
  Json::Array wins;
  for (const auto& line : stop.lines) {
    wins.push_back(Json::Object{{"ltr", line.leftToRight},
                                {"line", turn.slot.lines[line.id]},
                                {"reward", line.reward * bet},
                                {"matches", line.matches},
                                {"lineId", line.id}});
  }
  // A stop that is standing gets an empty thrill, and so no reels or icons to build suspense with.
  const Thrill thrill = stop.isStanding ? Thrill() : turn.slot.FindThrill(stop, free);
  std::vector<Cell> thrillingIcons;
  for (const int icon : thrill.icons)
    for (const Cell& cell : FindIcon(stop, icon)) thrillingIcons.push_back(cell);
  Json::Object spin{{"isFreeSpinResult", free},
                    {"freeSpinsLeft", turn.state["freeSpinsLeft"]},
                    {"offsets", stop.offsets},
                    {"map", stop.icons},
                    {"reward", stop.reward * bet},
                    {"intrigueReels", thrill.reels},
                    {"intrigueIcons", WriteCells(thrillingIcons)},
                    {"sequences", wins}};
  if (!stop.extra.IsNull()) spin["extra"] = stop.extra;
  return spin;
}

// In Cobbleton quests alone bring a level. Spins only show that the player has begun.
static void GainExperience(Call& call, int64_t cost) {
  Player& player = call.player;
  // Experience grows with the cost and the boost: 100 coins at four times bring 400. A spin that
  // costs nothing brings none.
  if (call.game.project != Project::Cobbleton) return player.Add("exp", cost * player.BoostAt(call.now));
  // The sum stops one short of the next level: if that begins at 1000, spins lead to 999 and no
  // further.
  if (player.record["exp"].Integer() + 1 < ExperienceAt(player.Level() + 1)) player.Add("exp", 1);
}

static int64_t TakeCost(Turn& turn, int64_t bet) {
  Player& player = turn.call.player;
  if (!SlotPass::IsBet(turn.call, turn.slot, bet)) throw CommandError(WrongRequest, "Unknown bet");
  // The bet is stored before the cost is asked for, since CostOf gets only the turn and has no
  // other way to learn it.
  turn.state["bet"] = bet;
  const Json& arguments = turn.call.arguments;
  // A bet made for a quest isn't remembered as the player's own unless they chose it themselves.
  // BetToOpenWith later goes by this.
  if (arguments["quest_id"].Integer() == 0 || arguments["choose_bet"].Truth()) turn.state["chosenBet"] = bet;
  // A spin paid by the quest costs 0, so it passes the check of money even when the player has
  // none.
  const int64_t cost = IsSpinPaidByQuest(turn.call) ? 0 : Theme::Find(turn.slot.theme).CostOf(turn);
  if (cost > player.Money()) throw CommandError(WrongRequest, "Not enough money");
  player.Pay(-cost);
  GainExperience(turn.call, cost);
  return cost;
}

// The quest first: it may bring a level.
static void TellOf(SpinOutcome outcome, int oldLevel) {
  CountForQuest(outcome);
  // The level is read after the quest has counted, so this includes levels from the experience as
  // well as from the quest.
  outcome.levels = outcome.call.player.Level() - oldLevel;
  SpinListener::TellAll(outcome);
}

// Which slot the levels to come open first; nothing once all are open.
static Json NextSlot(const Game& game, int level) {
  // At level 7, with slots at 5, 9 and 12, this finds the one at 9 and a distance of 2. Slots for
  // VIPs are passed over, and of several at one level the first in the map's order stays.
  const Slot* next = nullptr;
  for (const auto& [name, slot] : game.slots)
    if (!slot.vip && slot.level > level && (!next || slot.level < next->level)) next = &slot;
  return next ? Json(Json::Object{{"slot", next->name}, {"deltaLevel", next->level - level}}) : Json();
}

// Pays for each level gained and tells the client of it. Only in Velmora does a level alone open slots; at
// the canal it makes the mill wheel better.
static Json::Array LevelUp(Turn& turn, int oldLevel) {
  const bool opensSlots = turn.call.game.project == Project::Velmora;
  // The comparison becomes a number: 1 upgrade for each level in that project and 0 in the others.
  const int upgrades = turn.call.game.project == Project::Duskwater;
  Json::Array notifications;
  // Levels are paid one by one, so going from 4 to 6 grants the rewards of 5 and of 6 and sends
  // two notifications. Without a new level the loop doesn't run.
  for (int level = oldLevel + 1; level <= turn.call.player.Level(); ++level) {
    Json::Array newSlots;
    for (const auto& [name, slot] : turn.call.game.slots)
      if (opensSlots && slot.level == level && !slot.vip) newSlots.push_back(name);
    Grant(turn.call.player, Json::Object{{"coins", RewardOfNewLevel(level)}, {"upgrades", upgrades}},
          turn.call.now);
    notifications.push_back(
        Json::Object{{"type", "levelUp"},
                     {"level", level},
                     {"reward", RewardOfNewLevel(level)},
                     {"rewardFW", upgrades},
                     {"availableBets", turn.slot.BetsAt(level)},
                     {"newAvailableSlots", newSlots},
                     {"nextSlot", opensSlots ? NextSlot(turn.call.game, level) : Json()}});
  }
  return notifications;
}

static Json::Object Spin(Call& call) {
  Turn turn = RequireTurn(call);
  Json& state = turn.state;
  // A bonus game must be finished through Choose before the reels turn again.
  if (!state["bonusGame"].IsNull()) throw CommandError(WrongRequest, "Slot is in pending state.");

  // Free spins are played at the bet that won them.
  const bool free = state["freeSpinsLeft"].Integer() > 0;
  // The level is taken before the cost, because paying it brings experience and may raise the
  // level at once.
  const int level = call.player.Level();
  if (!free) KeepQuestWithinReach(call);
  const int64_t cost = free ? 0 : TakeCost(turn, call.arguments["bet"].Integer());

  // A wish held by the game goes first. The quest's wish is asked for only if there is none and
  // the spin isn't free.
  Wish wish = call.game.TakeWish(turn.slot, free);
  if (wish.IsNone() && !free) wish = WishForQuest(call, turn.slot);
  Round round = PlayRound(turn, free, wish);
  const int64_t reward = Settle(turn, round);
  state["lastSpinAt"] = call.now;
  call.player.record["lastSlot"] = turn.slot.name;

  Json::Array spins;
  // The stops are described after Settle, so all stops of a round carry the same bet and number of
  // free spins left.
  for (const Stop& stop : round.spin) spins.push_back(DescribeStop(turn, stop, free));
  // This covers the levels gained so far. The quest counts only in TellOf, so a level it brings
  // isn't among these.
  Json::Array notifications = LevelUp(turn, level);
  if (free && round.FreeSpins() > 0)
    notifications.push_back(Json::Object{{"type", "freeSpinsOnFreeSpins"}, {"number", round.FreeSpins()}});
  for (const Json& notification : wish.notifications.Items()) notifications.push_back(notification);
  // Listeners add to the notifications, as the scratch event does with its experience, so the
  // answer is put together only after they have been told.
  TellOf({.call = call,
          .slot = turn.slot,
          .round = round,
          .bet = state["bet"].Integer(),
          .cost = cost,
          .reward = reward,
          .notifications = notifications},
         level);
  // The profile is read last, so it shows the money and level as the rewards and listeners have
  // left them.
  return {{"isFreeSpinResult", free},
          {"freeSpinsLeft", state["freeSpinsLeft"]},
          {"spins", std::move(spins)},
          {"user", call.game.ProfileOf(call.player)},
          {"notifications", std::move(notifications)},
          {"choices", std::move(round.choices)}};
}

// The features are asked in their order, and the first that gives an answer ends the search. What
// none of them takes goes to the theme. A missing value reaches them as -1.
static Json::Object AnswerChoice(Turn& turn) {
  const std::string& key = turn.call.arguments["key"].Text();
  const int64_t value = turn.call.arguments["value"].Integer(-1);
  for (const auto& feature : turn.slot.features)
    if (auto answer = feature->Choose(turn, key, value)) return *answer;
  return Theme::Find(turn.slot.theme).Choose(turn, key, value);
}

// Who doubles a win, or loses it, has won it before.
static bool IsWager(const Json& choice) { return choice == "risk" || choice == "picked"; }

static Json::Object Choose(Call& call) {
  Turn turn = RequireTurn(call);
  // Answers don't say in one common way what they have brought, so it is measured: money that goes
  // from 1000 to 1500 is a reward of 500.
  const int64_t money = call.player.Money(), freeSpins = turn.state["freeSpinsLeft"].Integer();
  const int level = call.player.Level();
  Json::Object answer = AnswerChoice(turn);
  const Json& key = call.arguments["key"];
  // Returning here keeps a wager from the quests and listeners, which have heard of the win
  // already.
  if (IsWager(key)) return answer;
  // Free spins whose kind the player chooses have counted with the spin that won them.
  const bool hasPickedFreeSpins = key != "freeSpin" && turn.state["freeSpinsLeft"].Integer() > freeSpins;
  // Starts from what the feature or theme has put into its answer, so the listeners' notifications
  // come behind those.
  Json::Array notifications = answer["notifications"].Items();
  // The round is empty because no reels have turned, and isPick lets the listeners tell this from
  // a spin.
  TellOf({.call = call,
          .slot = turn.slot,
          .round = Round(),
          .isPick = true,
          .hasPickedFreeSpins = hasPickedFreeSpins,
          .bet = turn.state["bet"].Integer(),
          .reward = call.player.Money() - money,
          .notifications = notifications},
         level);
  answer["notifications"] = std::move(notifications);
  return answer;
}

static Json::Object List(Call& call) {
  // Names are looked up in a constant copy, so listing slots that were never played leaves the
  // record as it is.
  const Json played = call.player.record["slots"];
  Json::Array slots, vipSlots;
  for (const auto& [name, slot] : call.game.slots) {
    if (slot.vip && slot.level > call.player.Level()) continue;  // they come into sight with their level
    (slot.vip ? vipSlots : slots)
        .push_back(Json::Object{{"name", name},
                                {"level", slot.level},
                                {"isAvailable", slot.level <= call.player.Level()},
                                {"position", slot.position},
                                {"displayName", slot.displayName},
                                {"lastSpinAt", played[name]["lastSpinAt"].Integer()}});
  }
  // Only the name of the next slot is sent here, whereas a new level also tells how far away it
  // is.
  return {{"slots", slots},
          {"vipSlots", vipSlots},
          {"nextSlot", NextSlot(call.game, call.player.Level())["slot"]}};
}

static const Commands commands{{"slot.slots", List},
                               {"slot.configuration", InQuest<Open>},
                               {"slot.spin", InQuest<Spin>},
                               {"slot.choose", InQuest<Choose>}};
// These names lead to the same handlers and the same state in the record, so a change to a handler
// holds for all of them.
static const Commands ofSiblings{{"x_slots.slots", List},
                                 {"x_slots.configuration", InQuest<Open>},
                                 {"x_slots.spin", InQuest<Spin>},
                                 {"x_slots.choose", InQuest<Choose>},
                                 {"y_slots.configuration", InQuest<Open>},
                                 {"y_slots.spin", InQuest<Spin>},
                                 {"y_slots.choose", InQuest<Choose>}};

}  // namespace backend
