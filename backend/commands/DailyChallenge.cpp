#include "DailyChallenge.h"

#include <algorithm>

#include "../Game.h"
#include "../Rewards.h"
#include "Gifts.h"
#include "Reminders.h"

namespace backend {

static const OnlyIn projects{Project::Cobbleton};

namespace {

// Six tasks a day, of which five are enough for the reward. They count in every slot. The player's
// record["dailyChallenge"] holds the "day", by its number, its "tasks", the "coins" of the reward, which are
// those of a quest, and whether it "isClaimed".

struct Task {
  Deed deed;
  int64_t goal;
  const char *english, *russian;  // none where the deed's own words do
};
constexpr Task tasks[] = {{Deed::Spin, 20, nullptr, nullptr},
                          {Deed::WinCoins, 200, nullptr, nullptr},
                          {Deed::LevelUp, 2, "Fly on to 2 new islands", "Новых островов: 2"},
                          {Deed::FortuneWheelSpin, 1, "Turn the compass", "Покрутите компас"},
                          {Deed::GetBigWin, 2, nullptr, nullptr},
                          {Deed::FreeSpins, 5, nullptr, nullptr}};
constexpr int enough = 5;
constexpr int64_t leastCoins = 1000, upgrades = 1;

int64_t CoinsOf(const Json& today) { return today["coins"].Integer(leastCoins); }

bool HasEarned(const Json& state) {
  const auto isDone = [](const auto& task) { return IsFinished(task.second); };
  return !state["isClaimed"].Truth() && std::ranges::count_if(state["tasks"].Members(), isDone) >= enough;
}

// What was earned on an earlier day and never taken waits as a gift.
void GiveLeftReward(Call& call) {
  const Json state = std::as_const(call.player.record)["dailyChallenge"];
  if (state["day"] == call.now / day || !HasEarned(state)) return;
  call.player.record["dailyChallenge"]["isClaimed"] = true;
  call.player.record["adminBonus"]["fwUpgrades"] += upgrades;
  GiveLater(call.player, CoinsOf(state), "For yesterday's kites", "За вчерашние задания");
}

// The tasks may have changed since the day began.
Json& FindToday(Call& call) {
  Json& state = call.player.record["dailyChallenge"];
  const Json& known = state;
  if (known["day"] == call.now / day && known["tasks"].Members().size() == std::size(tasks)) return state;
  GiveLeftReward(call);
  Json::Object begun;
  for (const Task& task : tasks) {
    const int id = int(begun.size()) + 1;
    begun[std::to_string(id)] = MakeTask(id, task.deed, GoalAt(call.player.Scale(), task.deed, task.goal));
  }
  const int64_t coins = std::max(leastCoins, 5 * UsualBetAt(call.player.Level()));
  state = Json::Object{{"day", call.now / day}, {"tasks", begun}, {"coins", coins}, {"isClaimed", false}};
  return state;
}

Json::Object Describe(Call& call) {
  const Json& state = FindToday(call);
  Json::Array missions;
  for (const auto& [id, task] : state["tasks"].Members()) {
    Json::Object mission = DescribeTask(call.player, task);
    const Task& plan = tasks[missions.size()];
    if (plan.english) mission["description"] = call.player.IsRussian() ? plan.russian : plan.english;
    missions.push_back(std::move(mission));
  }
  return {{"missions", missions},
          {"reward", Json::Object{{"coins", CoinsOf(state)},
                                  {"fortuneWheelUpgrades", upgrades},
                                  {"claimed", state["isClaimed"]},
                                  {"timeToNextDay", day - call.now % day}}}};
}

// Also where midnight has passed since the player saw the reward.
Json::Object Claim(Call& call) {
  Json& state = call.player.record["dailyChallenge"];
  if (!HasEarned(state)) throw CommandError(WrongRequest, "There is no reward to take");
  state["isClaimed"] = true;
  Grant(call.player, Json::Object{{"coins", CoinsOf(state)}, {"upgrades", upgrades}}, call.now);
  return Describe(call);
}

// Tells of those that it finishes.
template <class CountTask>
Json::Array CountToday(Call& call, const CountTask& count) {
  Json& state = FindToday(call);
  Json::Object today = std::as_const(state)["tasks"].Members();
  Json::Array finished;
  for (auto& [id, task] : today)
    if (!IsFinished(task) && count(task) && IsFinished(task)) finished.push_back(std::as_const(task)["id"]);
  state["tasks"] = today;
  return finished;
}

void CountSpin(SpinOutcome& outcome) {
  const Json::Array finished =
      CountToday(outcome.call, [&](Json& task) { return CountForTask(task, outcome); });
  if (!finished.empty())
    outcome.notifications.push_back(Json::Object{{"type", "xDailyMissionCompleted"}, {"quests", finished}});
}

const Commands commands{{"x_slots.dailyMission.configuration", Describe},
                        {"x_slots.dailyMission.claim", Claim}};
const SpinListener listener(CountSpin);
const GiftSource gifts(GiveLeftReward);
const Reminders reminders{
    {"incomplete_quests_reminder",
     {"Your kites are up (cloud)", "Five tasks in one day bring the prize. Come and fly on!"},
     {"Ваши воздушные змеи в небе (cloud)", "Пять заданий за день приносят приз. Продолжим?"}}};

}  // namespace

void daily_challenge::Count(Call& call, Deed deed) {
  if (call.game.project != Project::Cobbleton) return;
  CountToday(call, [deed](Json& task) {
    const bool isMeant = std::as_const(task)["deed"] == int(deed);
    if (isMeant) task["progress"] += 1;
    return isMeant;
  });
}

}  // namespace backend
