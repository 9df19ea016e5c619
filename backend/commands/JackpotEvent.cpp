#include <algorithm>
#include <utility>

#include "../Events.h"
#include "../Game.h"
#include "../Rewards.h"
#include "../slots/SlotPass.h"
#include "Gifts.h"
#include "Jackpot.h"

namespace backend {

static const OnlyIn projects{Project::Velmora};  // elsewhere slots are played for quests alone

namespace {

// Up to three jackpots hang in the slots that the player reached last. They grow by the second, and the two
// highest bets can win them; one of these the player's level doesn't open yet. The event's state holds:
//
//   "slots": {"Aqua": {"minor": 1764000000, "major": ...}}   since when each grows
//   "wins": {"Aqua": {"minor": {...}}}                       who of the others won one last
//   "topBet", "hasPlayed"
//   "ownBet", "hasRaised"   what the player bets without the bells, and whether they have bet more for them
//   "hit": "major"     a tester's wish: the next spin that can win it does
//   "winner": 12       the same for another person
//
// What the player has won waits in record["jackpotRewards"] until they take it, also when the event is over.
// Those up to the number in record["jackpotGifts"] have become a gift.

struct Tier {
  std::string_view name;
  int64_t first, eachHour;  // in highest total bets
  int64_t odds;             // of the highest bet
  Moment othersWinAfter;
};
constexpr Tier tiers[] = {{"minor", 100, 20, 10'000, 3 * hour},
                          {"major", 500, 80, 80'000, 12 * hour},
                          {"grand", 2500, 250, 400'000, 2 * day}};
constexpr size_t lines = 10;

std::vector<int> BetsAt(const Game& game, int level) {
  const Slot& usual = game.GetSlot("Starter");
  std::vector<int> bets = usual.BetsAt(level);
  const auto next = usual.betLevels.upper_bound(bets.back());
  if (next != usual.betLevels.end()) bets.push_back(next->first);
  return bets;
}
std::vector<int> Bets(const Game& game, const Player& player) { return BetsAt(game, player.Level()); }
std::vector<int> HighestOf(const std::vector<int>& bets) {
  return {bets.end() - std::min<ptrdiff_t>(2, std::ssize(bets)), bets.end()};
}
// The highest, and after a new level also those that are still marked in the slot.
std::vector<int> WinningBets(const Playing& who) {
  const std::vector<int> bets = Bets(who.game, who.player);
  const int lowest = HighestOf(BetsAt(who.game, who.player.LevelAtOpening())).front();
  return {std::ranges::lower_bound(bets, lowest), bets.end()};
}
// The player's own and the next one, beside those that can win. Nobody is asked who can't pay any.
std::vector<int> OfferedBets(const Player& player, int64_t ownBet, const std::vector<int>& bets) {
  const int64_t own = std::min(ownBet, player.Money() / int64_t(lines));
  const auto behind = std::ranges::upper_bound(bets, own);
  if (behind == bets.begin()) return {};
  std::vector<int> offered{behind - 1, std::min(behind + 1, bets.end())};
  for (const int bet : HighestOf(bets))
    if (std::ranges::count(offered, bet) == 0) offered.push_back(bet);
  return offered;
}

Json::Object Begin(const Playing& who) {
  std::vector<const Slot*> open;
  for (const auto& [name, slot] : who.game.slots)
    if (!slot.vip && slot.level <= who.player.Level()) open.push_back(&slot);
  std::ranges::sort(open, std::greater(), &Slot::level);
  Json::Object slots;
  for (size_t i = 0; i < open.size() && i < std::size(tiers); ++i)
    for (size_t tier = 0; tier < std::size(tiers) - i; ++tier)
      slots[open[i]->name][tiers[tier].name] = who.now - Moment(i + 1) * 20 * 60;
  const std::vector<int> bets = Bets(who.game, who.player);
  const Json& record = std::as_const(who.player.record);
  const Json& lastSlot = record["slots"][record["lastSlot"].Text()];
  return {{"slots", slots},
          {"topBet", bets.back()},
          {"ownBet", lastSlot["chosenBet"].Integer(bets.front())},
          {"showWindow", true}};
}

int64_t Amount(const Tier& tier, const Json& state, Moment seconds) {
  const int64_t bet = state["topBet"].Integer() * int64_t(lines);
  const int64_t eachSecond = std::max<int64_t>(1, tier.eachHour * bet / hour);
  return tier.first * bet + eachSecond * std::max<Moment>(0, seconds);  // below 0 once a clock was set back
}

Json::Object Describe(const Playing& who, const Json& state) {
  Json::Array jackpots;
  for (const auto& [slot, growing] : state["slots"].Members())
    for (const Tier& tier : tiers) {
      if (growing[tier.name].IsNull()) continue;
      const Moment seconds = std::max<Moment>(0, who.now - growing[tier.name].Integer());
      jackpots.push_back(Json::Object{{"type", tier.name},
                                      {"slot", slot},
                                      {"amount", Amount(tier, state, seconds)},
                                      {"moneyInit", Amount(tier, state, 0)},
                                      {"moneyForSecond", Amount(tier, state, 1) - Amount(tier, state, 0)},
                                      {"secondsFromLastHit", seconds}});
      if (const Json& win = state["wins"][slot][tier.name]; !win.IsNull())
        jackpots.back()["win"] =
            Jackpot::DescribeWinner(who.game, win["winnerId"].Integer(), win["amount"].Integer());
    }
  const std::vector<int> bets = Bets(who.game, who.player);
  return {
      {"availableBets", bets},
      {"jackpotBets", HighestOf(bets)},
      {"popUpBets", state["hasPlayed"].Truth() ? std::vector<int>()
                                               : OfferedBets(who.player, state["ownBet"].Integer(), bets)},
      {"ownBet", state["ownBet"]},
      {"jackpots", jackpots}};
}

// Whoever has raised their bet for the bells finds their own again.
void TakeBackBets(const Playing& who, Json& state) {
  if (!std::exchange(state["hasRaised"], Json(false)).Truth()) return;
  const std::vector<int> raised = WinningBets(who);
  Json& record = who.player.record;
  for (const auto& [slot, growing] : std::as_const(state)["slots"].Members())
    if (std::ranges::count(raised, std::as_const(record)["slots"][slot]["chosenBet"].Integer()) > 0)
      record["slots"][slot]["chosenBet"] = state["ownBet"];
}

const TimedEvent jackpotEvent{"jackpotEvent", Begin, Describe, "endIn", TakeBackBets};

// --- What others win

void LetOtherWin(Call& call, Json& state, const std::string& slot, const Tier& tier, int64_t winner) {
  Json& since = state["slots"][slot][tier.name];
  state["wins"][slot][tier.name] =
      Json::Object{{"amount", Amount(tier, state, call.now - since.Integer())}, {"winnerId", winner}};
  since = call.now;
}

void LetOthersPlay(Call& call, Json& state) {
  const Json slots = state["slots"];
  for (const auto& [slot, growing] : slots.Members())
    for (const Tier& tier : tiers) {
      if (growing[tier.name].IsNull()) continue;
      const int64_t wished = std::as_const(state)["winner"].Integer();
      state.Remove("winner");
      if (wished > 0)
        LetOtherWin(call, state, slot, tier, wished);
      else if (call.game.hasCalendar && call.now - growing[tier.name].Integer() > tier.othersWinAfter)
        LetOtherWin(call, state, slot, tier, Jackpot::DrawWinner(call.game.random));
    }
}

// --- What the player wins

const Json::Array& RewardsOf(const Player& player) { return player.record["jackpotRewards"].Items(); }

Json WithRewards(Json reply, const Player& player) {
  if (!reply.IsNull() && !RewardsOf(player).empty()) reply["reward"] = RewardsOf(player);
  return reply;
}

int64_t Win(SpinOutcome& outcome, const Tier& tier, Json& state) {
  Call& call = outcome.call;
  Json& since = state["slots"][outcome.slot.name][tier.name];
  Json& number = call.player.record["jackpotHits"];
  number += 1;
  const int64_t coins = Amount(tier, state, call.now - since.Integer());
  call.player.record["jackpotRewards"].Add(Json::Object{{"id", number},
                                                        {"type", tier.name},
                                                        {"amount", coins},
                                                        {"slot", outcome.slot.name},
                                                        {"hitAt", WriteMoment(call.now)}});
  since = call.now;
  return coins;
}

void Play(SpinOutcome& outcome) {
  Call& call = outcome.call;
  Json* const state = jackpotEvent.Find(call);
  if (!state) {  // a spin that was on its way when the event ended is no choice of a bet, either
    Json* const last = jackpotEvent.FindLast(call);
    if (!last || std::ranges::count(outcome.slot.BetsAt(call.player.Level()), outcome.bet)) return;
    (*last)["hasRaised"] = true;
    return TakeBackBets(call, *last);
  }
  const Json growing = std::as_const(*state)["slots"][outcome.slot.name];
  if (growing.IsNull()) return;
  (*state)["hasPlayed"] = true;
  const std::vector<int> winning = WinningBets(call);
  const Json& chosen = std::as_const(call.player.record)["slots"][outcome.slot.name]["chosenBet"];
  if (!chosen.IsNull() && !std::ranges::count(winning, chosen.Integer())) (*state)["ownBet"] = chosen;
  if (!std::ranges::count(winning, outcome.bet)) return;
  (*state)["hasRaised"] = true;
  int64_t coins = 0;
  for (const Tier& tier : tiers) {
    if (growing[tier.name].IsNull()) continue;
    const int64_t betsInHighest = std::max<int64_t>(1, (*state)["topBet"].Integer() / outcome.bet);
    const bool isWished = std::as_const(*state)["hit"] == Json(tier.name);
    if (isWished || Draw(call.game.random, size_t(tier.odds * betsInHighest)) == 0)
      coins += Win(outcome, tier, *state);
  }
  if (coins == 0) return;
  state->Remove("hit");
  outcome.notifications.push_back(WithRewards(jackpotEvent.News(call, "eventJackpot"), call.player));
}

// Whoever asks again after a lost answer has it already. What has become a gift comes as that alone.
Json::Object Claim(Call& call) {
  if (call.arguments["id"].Integer() <= std::as_const(call.player.record)["jackpotGifts"].Integer())
    throw CommandError(WrongRequest, "This jackpot is a gift by now");
  Json::Array left;
  for (const Json& reward : RewardsOf(call.player))
    if (reward["id"] == call.arguments["id"])
      call.player.Pay(reward["amount"].Integer());
    else
      left.push_back(reward);
  call.player.record["jackpotRewards"] = left;
  return WithRewards(jackpotEvent.Reply(call), call.player).Members();
}

// What the player hadn't taken when the event ended comes as a gift.
void GiveLeftRewards(Call& call) {
  if (RewardsOf(call.player).empty() || jackpotEvent.Find(call)) return;
  int64_t money = 0;
  for (const Json& reward : RewardsOf(call.player)) money += reward["amount"].Integer();
  call.player.record["jackpotGifts"] = RewardsOf(call.player).back()["id"];
  call.player.record.Remove("jackpotRewards");
  GiveLater(call.player, money, "Your jackpot", "Ваш джекпот");
}

Json::Object Configure(Call& call) {
  Json* const state = jackpotEvent.Find(call);
  if (!state) return {};
  LetOthersPlay(call, *state);
  return WithRewards(jackpotEvent.Reply(call), call.player).Members();
}

// A spin that was on its way when the event ended is still played.
bool IsBetOfEvent(Call& call, const Slot& slot, int64_t bet) {
  constexpr Moment onItsWay = 60;
  jackpotEvent.Find(call);
  const Json& state = std::as_const(call.player.record)["running"]["jackpotEvent"];
  return state["endAt"].Integer() + onItsWay > call.now && !state["slots"][slot.name].IsNull() &&
         std::ranges::count(Bets(call.game, call.player), bet) > 0;
}

const Commands commands{{"eventJackpot.configuration", Configure}, {"eventJackpot.claimReward", Claim}};
const SpinListener listener(Play);
const GiftSource gifts(GiveLeftRewards);
const SlotPass bets(IsBetOfEvent);

}  // namespace

}  // namespace backend
