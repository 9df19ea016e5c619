#include "Duel.h"

#include <algorithm>
#include <array>
#include <utility>

#include "../Events.h"
#include "../Game.h"
#include "../Rewards.h"
#include "../slots/SlotPass.h"
#include "Jackpot.h"

namespace backend {

static const OnlyIn projects{Project::Velmora};  // elsewhere slots are played for quests alone

namespace {

// Two players pay a fee, and who wins more in a slot within three minutes gets the prize. The opponents are
// people of a network, whom the server plays. The player's record["duels"][SLOT] holds each duel:
//
//   "id", "person"             who the other one is
//   "isActive"                 the fee is paid; until then it is only an offer
//   "fee", "endsAt"
//   "score", "otherScore"      what each has won
//   "spins", "otherSpins"      how often each has paid for a spin, and when the player last did: "spunAt"
//   "stake"                    the highest of the player's total bets so far
//   "ownBet"                   the player's in this slot, which comes back after the duel
//   "isPlayingOut"             free spins or a bonus game that were won before: they don't count
//
// A duel that has begun outlives the event, until the player has taken its result.

constexpr Moment duration = 180;
constexpr int64_t winMultiplier = 2;
constexpr std::array<int64_t, 3> fees{1000, 5000, 20000};

// Three minutes mustn't cost much more than the prize.
std::vector<int> BetsFor(int64_t fee) { return {int(fee / 1000), int(fee / 500), int(fee / 200)}; }

bool IsActive(const Json& duel) { return duel["isActive"].Truth(); }
bool IsOver(const Json& duel, Moment now) { return IsActive(duel) && duel["endsAt"].Integer() <= now; }
bool IsWon(const Json& duel) { return duel["score"].Integer() > duel["otherScore"].Integer(); }
int64_t PrizeOf(const Json& duel) { return duel["fee"].Integer() * winMultiplier; }

Json::Array WriteAll(const std::array<int64_t, 3>& values) { return {values[0], values[1], values[2]}; }

Json::Object DescribeDuel(const Playing& who, const std::string& slot, const Json& duel) {
  const Json other = Jackpot::DescribeWinner(who.game, duel["person"].Integer(), 0)["winner"];
  const bool isRussian = who.player.IsRussian();
  const Moment left = IsActive(duel) ? std::max<Moment>(0, duel["endsAt"].Integer() - who.now) : 0;
  return {{"id", duel["id"]},
          {"slot", slot},
          {"isActive", IsActive(duel)},
          {"endInTourney", left * 1000},  // in milliseconds
          {"reward", PrizeOf(duel)},
          {"user",
           Json::Object{{"name", isRussian ? "Вы" : "You"}, {"avatar", ""}, {"moneyScore", duel["score"]}}},
          {"opponent",
           Json::Object{
               {"name", other["name"]}, {"avatar", other["avatar"]}, {"moneyScore", duel["otherScore"]}}}};
}

// Of a duel for this fee. Who fights several at once has the bets of the smallest.
std::vector<int> BetsOf(const Player& player, int64_t nextFee) {
  for (const auto& [slot, duel] : player.record["duels"].Members())
    if (IsActive(duel)) nextFee = std::min(nextFee, duel["fee"].Integer());
  return BetsFor(nextFee);
}

Json::Object Begin(const Playing&) { return {{"showWindow", true}}; }

Json::Object Describe(const Playing& who, const Json&) {
  Json::Array tourneys;
  for (const auto& [slot, duel] : std::as_const(who.player.record)["duels"].Members())
    tourneys.push_back(DescribeDuel(who, slot, duel));
  Json::Array betsOfFees;  // which bets a duel for each of the fees would be played at
  for (const int64_t fee : fees) betsOfFees.push_back(BetsOf(who.player, fee));
  return {{"tourneyDuration", duration},
          {"entryFees", WriteAll(fees)},
          {"availableBets", BetsOf(who.player, fees.back())},
          {"betsOfFees", betsOfFees},
          {"winMultiplier", winMultiplier},
          {"requestFrequency", 5},
          {"tourneys", tourneys}};
}

const TimedEvent event{"duel", Begin, Describe, "endInEvent"};

// The opponent spins as often as the player, and goes on so when the player has stopped: who is ahead wins
// nothing by waiting. Nor does it help to play faster or at lower bets than before.
int64_t SpinsOfOther(const Json& duel, Moment now) {
  const Moment began = duel["endsAt"].Integer() - duration;
  const Moment passed = std::clamp<Moment>(now - began, 0, duration);
  const int64_t spins = duel["spins"].Integer();
  const int64_t alike = spins * passed / std::max<Moment>(1, duel["spunAt"].Integer() - began);
  return std::max(spins, std::clamp(alike, passed / 5, passed * 2 / 5));
}

// One in three spins wins, and then up to four bets.
void LetOtherPlay(const Playing& who, Json& duel) {
  for (const int64_t spins = SpinsOfOther(duel, who.now); duel["otherSpins"].Integer() < spins;) {
    duel["otherSpins"] += 1;
    if (Draw(who.game.random, 3) == 0)
      duel["otherScore"] += duel["stake"].Integer() * (1 + Draw(who.game.random, 4));
  }
}

// What nobody came for after the event is given as a gift, once no window can be open any more that shows it.
void GiveForgottenPrize(const Playing& who, const Json& duel) {
  if (IsWon(duel)) GiveLater(who.player, PrizeOf(duel), "You have won a duel", "Вы выиграли дуэль");
}

void Advance(const Playing& who) {
  constexpr Moment patience = 600;
  const bool isRunning = event.Find(who);
  const Json all = std::as_const(who.player.record)["duels"];
  for (const auto& [slot, before] : all.Members()) {
    Json& duel = who.player.record["duels"][slot];
    SecondsUntil(duel["endsAt"], who.now, duration);  // no duel lasts longer, though a clock was set back
    if (IsActive(duel)) LetOtherPlay(who, duel);
    const bool isForgotten = IsActive(duel) && duel["endsAt"].Integer() + patience < who.now;
    if (isRunning || (IsActive(duel) && !isForgotten)) continue;
    if (isForgotten) GiveForgottenPrize(who, duel);
    who.player.record["duels"].Remove(slot);
  }
}

// Nothing once the event is over and all its duels, too.
Json::Object Reply(Call& call) {
  Advance(call);
  if (event.Find(call)) return event.Reply(call);
  if (std::as_const(call.player.record)["duels"].Members().empty()) return {};
  Json::Object config = Describe(call, {});
  config["endInEvent"] = 0;
  return {{"config", config}, {"showWindow", false}};
}

Json::Object Match(Call& call) {
  event.Require(call);
  const Slot& slot = call.game.GetSlot(call.arguments["slot"].Text());
  const Json& before = std::as_const(call.player.record)["duels"][slot.name];
  if (slot.vip || !SlotPass::IsOpen(call, slot) || IsActive(before))
    throw CommandError(WrongRequest, "No duel can begin here");
  const int64_t id = call.player.record["duelCount"].Integer() + 1;
  call.player.record["duelCount"] = id;
  call.player.record["duels"][slot.name] =
      Json::Object{{"id", id},          {"person", Jackpot::DrawWinner(call.game.random)},
                   {"isActive", false}, {"fee", 0},
                   {"endsAt", 0},       {"score", 0},
                   {"otherScore", 0}};
  return Reply(call);
}

// The slot of the duel that the command names; empty when there is none.
std::string FindSlot(Call& call) {
  for (const auto& [slot, duel] : std::as_const(call.player.record)["duels"].Members())
    if (duel["id"] == call.arguments["id"]) return slot;
  return {};
}

bool IsPlayingOut(const Player& player, const std::string& slot) {
  const Json& state = player.record["slots"][slot];
  return state["freeSpinsLeft"].Integer() > 0 || !state["bonusGame"].IsNull();
}

Json::Object Start(Call& call) {
  event.Require(call);
  const std::string slot = FindSlot(call);
  const int64_t fee = call.arguments["fee"].Integer();
  if (slot.empty() || IsActive(call.player.record["duels"][slot]) || !std::ranges::count(fees, fee) ||
      !SlotPass::IsOpen(call, call.game.GetSlot(slot)))
    throw CommandError(WrongRequest, "This duel can't begin");
  if (fee > call.player.Money()) throw CommandError(WrongRequest, "Not enough money");
  call.player.Pay(-fee);
  Json& duel = call.player.record["duels"][slot];
  duel["isActive"] = true;
  duel["fee"] = fee;
  const Json& state = std::as_const(call.player.record)["slots"][slot];
  duel["ownBet"] = state["chosenBet"];
  duel["isPlayingOut"] = IsPlayingOut(call.player, slot);
  duel["endsAt"] = call.now + duration;
  duel["stake"] = BetsFor(fee).front() * int64_t(call.game.GetSlot(slot).lines.size());
  return Reply(call);
}

// Whoever asks again after a lost answer has the prize already.
Json::Object TakeResult(Call& call) {
  Advance(call);
  const std::string slot = FindSlot(call);
  if (slot.empty()) return Reply(call);
  const Json duel = call.player.record["duels"][slot];
  if (!IsOver(duel, call.now)) throw CommandError(WrongRequest, "The duel isn't over");
  if (IsWon(duel)) call.player.Pay(PrizeOf(duel));
  call.player.record["duels"].Remove(slot);
  return Reply(call);
}

void Play(SpinOutcome& outcome) {
  Call& call = outcome.call;
  const std::string& slot = outcome.slot.name;
  if (!IsInDuel(outcome)) return;
  Json& duel = call.player.record["duels"][slot];
  if (std::as_const(duel)["isPlayingOut"].Truth()) {
    duel["isPlayingOut"] = IsPlayingOut(call.player, slot);
  } else if (!IsOver(duel, call.now)) {
    duel["score"] += outcome.reward;
    if (outcome.cost > 0) {
      duel["spins"] += 1;
      duel["spunAt"] = call.now;
      duel["stake"] = std::max(duel["stake"].Integer(), outcome.cost);
    }
  }
  call.player.record["slots"][slot]["chosenBet"] = std::as_const(duel)["ownBet"];
  if (const Json reply = Reply(call); !reply["config"].IsNull())
    outcome.notifications.push_back(Json::Object{{"type", "event121"}, {"config", reply["config"]}});
}

// It is fought to its end where an event had let the player in, and is over.
bool IsFoughtIn(Call& call, const Slot& slot) {
  return IsActive(std::as_const(call.player.record)["duels"][slot.name]);
}

// Until the player has taken the result: a spin may be on its way when the time is over.
bool IsBetOfDuel(Call& call, const Slot& slot, int64_t bet) {
  return IsFoughtIn(call, slot) &&
         std::ranges::any_of(fees, [bet](int64_t fee) { return std::ranges::count(BetsFor(fee), bet) > 0; });
}

const Commands commands{{"event121.config", Reply},
                        {"event121.match", Match},
                        {"event121.start", Start},
                        {"event121.result", TakeResult}};
const SpinListener listener(Play);
const SlotPass pass(IsFoughtIn), duelBets(IsBetOfDuel);

}  // namespace

bool IsInDuel(const SpinOutcome& outcome) {
  return IsActive(std::as_const(outcome.call.player.record)["duels"][outcome.slot.name]);
}

}  // namespace backend
