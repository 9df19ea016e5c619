/*
 * Keeps a growing jackpot for each player without any timer: the amount follows from the moment in
 * "since" and from the share of bets in "saved", both in the player's record. All VIP slots show
 * this one amount. PlayFor adds to it with a spin and may pay it out, while asking for the
 * configuration may let somebody else win it. Both endings go through BeginAnew, which wipes the
 * record, so the amount has to be read before that.
 */
#include <algorithm>
#include <utility>

#include "../Game.h"
#include "../People.h"
#include "Jackpot.h"

namespace backend {

static constexpr int64_t firstCoins = 1'000'000;
static constexpr int64_t coinsASecond = 250;
static constexpr int64_t percentOfBets = 2;

// The highest, and after a new level also those that are still marked in the slot.
static std::vector<int> WinningBets(const Call& call, const Slot& slot) {
  if (!slot.vip) return {};
  const std::vector<int> bets = slot.BetsAt(call.player.Level());
  // The bets must be in ascending order. If 100 was the highest at the opening and the bets are
  // now 50, 100 and 200, then 100 and 200 can win.
  return {std::ranges::lower_bound(bets, slot.BetsAt(call.player.LevelAtOpening()).back()), bets.end()};
}

static Json& StateIn(Call& call) {
  Json& jackpot = call.player.record["jackpot"];
  if (jackpot["since"].IsNull()) jackpot["since"] = call.now;
  return jackpot;
}

int64_t Jackpot::AmountIn(Call& call) {
  const Json& state = StateIn(call);
  // The growth stops after an hour, and a clock that was set back takes nothing away. A minute
  // without bets gives 1'000'000 + 60 * 250 = 1'015'000.
  const Moment grows = std::clamp<Moment>(call.now - state["since"].Integer(), 0, hour);
  return firstCoins + grows * coinsASecond + state["saved"].Integer();
}

static Json DescribeLastWin(const Call& call, const Json& win) {
  const int64_t coins = win["amount"].Integer();
  // A win without "winnerId" is the player's own, as PlayFor stores only its amount.
  if (const Json& person = win["winnerId"]; !person.IsNull())
    return Jackpot::DescribeWinner(call.game, person.Integer(), coins);
  return Json::Object{
      {"amount", coins},
      {"winnerId", call.player.record["id"]},
      {"winner", Json::Object{{"name", call.player.IsRussian() ? "Вы" : "You"}, {"avatar", ""}}}};
}

static Json DescribeIn(Call& call, const Slot& slot) {
  Json jackpot = Json::Object{{"slot", slot.name}, {"amount", Jackpot::AmountIn(call)}};
  if (const Json& win = std::as_const(StateIn(call))["lastWin"]; !win.IsNull())
    jackpot["win"] = DescribeLastWin(call, win);
  return jackpot;
}
static Json::Array DescribeAll(Call& call) {
  Json::Array jackpots;
  for (const auto& [name, slot] : call.game.slots)
    if (slot.vip) jackpots.push_back(DescribeIn(call, slot));
  return jackpots;
}

static void BeginAnew(Call& call, const Json& lastWin) {
  // The whole object is replaced, so "saved", "winner" and "isDue" are gone with the old jackpot.
  call.player.record["jackpot"] = Json::Object{{"since", call.now}, {"lastWin", lastWin}};
}

Json Jackpot::DescribeWinner(const Game& game, int64_t person, int64_t coins) {
  const std::string number = std::to_string(person);
  return Json::Object{{"amount", coins},
                      {"winnerId", person},
                      {"winner", Json::Object{{"name", People::Get(game, "vk", number)["first"]},
                                              {"avatar", game.url + "/people/" + number + ".bmp"}}}};
}

int64_t Jackpot::DrawWinner(Random& random) {
  constexpr int64_t firstPerson = 11;
  constexpr size_t people = 8;
  // Gives a number from 11 to 18.
  return firstPerson + Draw(random, people);
}

static void LetOtherWin(Call& call) {
  const Json& state = StateIn(call);
  int64_t winner = state["winner"].Integer();
  // A winner who already stands in the state gets the jackpot at once; otherwise one is drawn when
  // the hour of growth is over. However long the player was away, this makes one win, since the
  // new jackpot starts now.
  if (winner == 0 && call.game.hasCalendar && call.now - state["since"].Integer() >= hour)
    winner = Jackpot::DrawWinner(call.game.random);
  if (winner != 0) BeginAnew(call, Json::Object{{"amount", Jackpot::AmountIn(call)}, {"winnerId", winner}});
}

static Json::Object Configure(Call& call) {
  LetOtherWin(call);
  return {{"configuration", DescribeAll(call)}};
}

// Where there is much to choose from, the player is offered four bets.
void Jackpot::Describe(Call& call, const Slot& slot, Json& configuration) {
  constexpr size_t mostOffered = 4;
  const std::vector<int> bets = slot.BetsAt(call.player.Level());
  std::vector<int> offered;
  // Spreads the choice evenly from the lowest bet to the highest: of ten bets it takes those at 0,
  // 3, 6 and 9. With fewer than four the list stays empty.
  for (size_t i = 0; slot.vip && bets.size() >= mostOffered && i < mostOffered; ++i)
    offered.push_back(bets[(bets.size() - 1) * i / (mostOffered - 1)]);
  configuration["jackpotBets"] = WinningBets(call, slot);
  configuration["betsWindowBets"] = offered;
  configuration["jackpotConfiguration"] = slot.vip ? Json::Array{DescribeIn(call, slot)} : Json::Array();
}

// The chance grows with the bet: whatever that is, the jackpot gives back two or three percent of it.
bool Jackpot::PlayFor(SpinOutcome& outcome) {
  constexpr int64_t coinsToBet = 60'000'000;  // for one jackpot, on average
  Call& call = outcome.call;
  Json& state = StateIn(call);
  // Comes before the check of the bet, so bets that can't win feed the jackpot too. A cost of 1000
  // adds 20; the division drops fractions.
  state["saved"] += outcome.cost * percentOfBets / 100;
  if (!std::ranges::count(WinningBets(call, outcome.slot), outcome.bet)) return false;
  // A spin for 60'000 coins wins once in 1000 times. The lower bound of 1 keeps a free spin from
  // dividing by zero.
  const auto odds = size_t(coinsToBet / std::max<int64_t>(1, outcome.cost));
  if (Draw(call.game.random, odds) != 0 && !std::as_const(state)["isDue"].Truth()) return false;
  const int64_t reward = AmountIn(call);
  call.player.Pay(reward);
  // The notification below is written after this, so it shows the new jackpot together with this
  // win.
  BeginAnew(call, Json::Object{{"amount", reward}});
  outcome.notifications.push_back(Json::Object{{"type", "jackpotHit"}, {"reward", reward}});
  outcome.notifications.push_back(
      Json::Object{{"type", "jackpotConfiguration"}, {"configuration", DescribeAll(call)}});
  return true;
}

static const Commands commands{{"jackpot.configuration", Configure}};

}  // namespace backend
