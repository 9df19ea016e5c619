#include <algorithm>

#include "../Deeds.h"
#include "../Events.h"
#include "../Rewards.h"
#include "Reminders.h"

namespace backend {

static const OnlyIn projects{Project::Velmora, Project::Cobbleton};

namespace {

// A stair of tasks. Each step has a reward for everybody, and one of gold for who has bought the key. The
// event's state holds the "step" where the player stands, counted from 0, with its "task", and "isPaid".

struct Prize {
  int64_t money = 0, x2Exp = 0, x8Exp = 0, packs = 0;
};
struct Step {
  Deed deed;
  int64_t goal;
  Prize free;  // its money by the event's scale
  Prize gold;  // which was paid for: the same for everybody
};
constexpr Step steps[] = {
    {Deed::Spin, 20, {.money = 50}, {.money = 10'000}},
    {Deed::WinCoins, 100, {.x2Exp = 600}, {.money = 15'000, .packs = 1}},
    {Deed::Spin, 40, {.money = 100}, {.money = 20'000, .x2Exp = 1800}},
    {Deed::GetBigWin, 3, {.packs = 1}, {.money = 25'000}},
    {Deed::WinCoins, 300, {.money = 150}, {.money = 30'000, .packs = 2}},
    {Deed::Spin, 60, {.money = 200}, {.money = 40'000}},
    {Deed::GetFreeSpins, 2, {.x2Exp = 1200}, {.money = 40'000, .x8Exp = 600}},
    {Deed::WinCoins, 800, {.money = 300}, {.money = 50'000}},
    {Deed::Spin, 100, {.packs = 2}, {.money = 60'000, .packs = 3}},
    {Deed::WinCoins, 1'500, {.money = 1'200}, {.money = 400'000}},
};
constexpr auto stepCount = int64_t(std::size(steps));
constexpr const char* key = "challenge_key";
constexpr int64_t coinsForLateKey = 500'000;

Prize FreePrizeOf(const Step& step, int64_t scale) {
  Prize prize = step.free;
  prize.money *= scale;
  return prize;
}

Json::Object TaskOf(int64_t step, int64_t scale) {
  const auto& [deed, goal, free, gold] = steps[step];
  return MakeTask(int(step) + 1, deed, GoalAt(scale, deed, goal));
}

Json::Object Begin(const Playing& who) {
  return {{"step", 0}, {"task", TaskOf(0, who.player.Scale())}, {"isPaid", false}};
}

bool IsComplete(const Json& state) { return state["step"].Integer() >= stepCount; }

Json DescribePrize(const Prize& prize, bool isGold) {
  return Json::Object{
      {"paid", int(isGold)}, {"money", prize.money}, {"x2Exp", prize.x2Exp}, {"x8Exp", prize.x8Exp},
      {"x2HB", 0},           {"col", prize.packs}};
}

Json DescribeStep(const Playing& who, const Json& state, int64_t index) {
  const int64_t scale = ScaleOf(who, state);
  const int64_t current = std::min(state["step"].Integer(), stepCount - 1);
  Json task = index == current ? state["task"] : Json(TaskOf(index, scale));
  if (index < current) {
    task["progress"] = task["goal"];
    task["started"] = true;
  }
  Json::Object step = DescribeTask(who.player, task);
  step["isActive"] = index == current;
  step["reward"] = Json::Array{DescribePrize(FreePrizeOf(steps[index], scale), false),
                               DescribePrize(steps[index].gold, true)};
  return step;
}

Json::Object Describe(const Playing& who, const Json& state) {
  Json::Array map;
  for (int64_t index = 0; index < stepCount; ++index) map.push_back(DescribeStep(who, state, index));
  return {{"name", "Beacon"},
          {"isComplete", IsComplete(state)},
          {"isPaid", state["isPaid"]},
          {"productId", key},
          {"map", map}};
}

void Give(const Playing& who, const Prize& prize) {
  const Json::Object reward{{"money", prize.money},
                            {"x2Exp", prize.x2Exp},
                            {"x8Exp", prize.x8Exp},
                            {"collectionPacks", prize.packs}};
  Grant(who.player, reward, who.now);
}

// What the player has done and not yet been given. The next step begins.
void GiveStep(const Playing& who, Json& state) {
  if (IsComplete(state) || !IsFinished(state["task"])) return;
  const Step& step = steps[state["step"].Integer()];
  const int64_t scale = ScaleOf(who, state);
  Give(who, FreePrizeOf(step, scale));
  if (state["isPaid"].Truth()) Give(who, step.gold);
  state["step"] += 1;
  if (!IsComplete(state)) state["task"] = TaskOf(state["step"].Integer(), scale);
}

const TimedEvent paidChallenge{"paidChallenge", Begin, Describe, "endIn", GiveStep};

Json::Object Reply(Call& call) { return paidChallenge.Reply(call); }

Json::Object StartQuest(Call& call) {
  paidChallenge.Require(call)["task"]["started"] = true;
  return Reply(call);
}

// Whoever asks again after a lost answer stands on the next step by then.
Json::Object Claim(Call& call) {
  GiveStep(call, paidChallenge.Require(call));
  return Reply(call);
}

// The gold of all steps behind the player comes at once. What was paid too late is given in coins, unless all
// the gold is behind them, which is more.
Json::Object Unlock(Purchase& purchase) {
  const bool goesOn = paidChallenge.Find(purchase);
  Json* const state = paidChallenge.FindForPaid(purchase);
  if (!state || (*state)["isPaid"].Truth() || (!goesOn && !IsComplete(*state))) {
    purchase.player.Pay(coinsForLateKey);
    return {{"coins", coinsForLateKey}};
  }
  (*state)["isPaid"] = true;
  int64_t coins = 0;
  for (int64_t index = 0; index < (*state)["step"].Integer(); ++index) {
    Give(purchase, steps[index].gold);
    coins += steps[index].gold.money;
  }
  return goesOn ? Json::Object() : Json::Object{{"coins", coins}};
}

void Count(SpinOutcome& outcome) {
  Json* const state = paidChallenge.Find(outcome.call);
  if (!state) return;
  Json& task = (*state)["task"];
  if (!IsComplete(*state) && task["started"].Truth()) CountForTask(task, outcome);
  outcome.notifications.push_back(paidChallenge.News(outcome.call, "eventChallengePaid"));
}

const Products products{
    {.id = key, .price = 4.99, .card = {{"coins", 50'000}, {"show_window", true}}, .give = Unlock}};
const Commands commands{{"eventChallengePaid.configuration", Reply},
                        {"eventChallengePaid.startQuest", StartQuest},
                        {"eventChallengePaid.startBuy", Reply},
                        {"eventChallengePaid.claimReward", Claim}};
const SpinListener listener(Count);

}  // namespace

}  // namespace backend
