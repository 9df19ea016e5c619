#include <algorithm>

#include "../Deeds.h"
#include "../Events.h"
#include "../Rewards.h"
#include "../slots/Slot.h"
#include "Reminders.h"

namespace backend {

namespace {

// Whoever does two tasks in time has a lot in the raffle, which ends the event. The event's state holds the
// "tasks", the moment at which it "began" for the player, and whether their lot "wins". What has come of it
// waits for them, also once the event is over, until they "saw" it.

constexpr int64_t prize = 2'000, winners = 400;  // the prize by the event's scale

// The fair alone has a gift each hour, and on the islands spins bring no experience.
Json::Object RewardOf(const Playing& who, const Json& state) {
  const Project project = who.game.project;
  Json::Object reward{{"money", prize * ScaleOf(who, state)}};
  if (project == Project::Velmora)
    reward["x2HourlyBonus"] = 3600;
  else
    reward["collectionPacks"] = 3;
  if (project != Project::Cobbleton) reward["x2Exp"] = 1800;
  return reward;
}

Json::Object Begin(const Playing& who) {
  const int64_t coins = 1000 * int64_t(who.player.Level());
  return {{"tasks", Json::Array{MakeTask(1, Deed::Spin, 100), MakeTask(2, Deed::WinCoins, coins)}},
          {"began", who.now},
          {"wins", Draw(who.game.random, 2) == 0}};
}

bool AreTasksDone(const Json& state) {
  const Json::Array& tasks = state["tasks"].Items();
  return !tasks.empty() && std::ranges::all_of(tasks, IsFinished);
}

// Between the tasks and the raffle.
Moment WaitOf(const Json& state) {
  return std::min((state["endAt"].Integer() - state["began"].Integer()) / 4, 12 * hour);
}

Json::Object Describe(const Playing& who, const Json& state) {
  Json::Array quests;
  for (const Json& task : state["tasks"].Items()) quests.push_back(DescribeTask(who.player, task));
  const Moment raffleAt = state["endAt"].Integer(), tasksEndAt = raffleAt - WaitOf(state);
  return {{"endInEvent", tasksEndAt - who.now},
          {"endDateEvent", WriteMoment(tasksEndAt)},
          {"rewardMoney", prize * winners * ScaleOf(who, state)},
          {"winners", winners},
          {"reward", RewardOf(who, state)},
          {"isWin", raffleAt <= who.now && state["wins"].Truth()},
          {"quests", quests},
          {"topWinners", Json::Array{"Matilda", "Oscar", "Ines", "Viktor", "Yuna"}}};
}

const TimedEvent giveaway{"giveaway", Begin, Describe, "endInRaffle"};

// What has come of the last raffle, if the player is yet to see it.
Json* FindResult(const Playing& who) {
  Json& record = who.player.record;
  const Json& last = std::as_const(record)["running"]["giveaway"];
  const bool isSwitched = !std::as_const(record)["events"]["giveaway"].IsNull();
  const bool waits = last["endAt"].Integer() <= who.now && AreTasksDone(last) && !last["saw"].Truth();
  return waits && !isSwitched ? &record["running"]["giveaway"] : nullptr;
}

// Nobody takes part any more who hasn't done the tasks in time.
Json* FindRunning(const Playing& who) {
  if (FindResult(who)) return nullptr;
  Json* const state = giveaway.Find(who);
  const bool isOpen = state && who.now < (*state)["endAt"].Integer() - WaitOf(*state);
  return state && (isOpen || AreTasksDone(*state)) ? state : nullptr;
}

Json::Object Configure(Call& call) {
  if (const Json* result = FindResult(call)) {
    Json::Object config = Describe(call, *result);
    config["endInRaffle"] = 0;
    return {{"config", config}, {"showWindow", false}};
  }
  return FindRunning(call) ? giveaway.Reply(call) : Json::Object();
}

// Whoever asks again after a lost answer has seen it by then.
Json::Object Claim(Call& call) {
  if (Json* result = FindResult(call)) {
    if ((*result)["wins"].Truth()) Grant(call.player, RewardOf(call, *result), call.now);
    (*result)["saw"] = true;
  }
  return Configure(call);
}

// The last news are those of the spin that ends the second task.
void Count(SpinOutcome& outcome) {
  Json* const state = FindRunning(outcome.call);
  if (!state || AreTasksDone(*state)) return;
  Json::Array tasks = (*state)["tasks"].Items();
  for (Json& task : tasks) CountForTask(task, outcome);
  (*state)["tasks"] = tasks;
  outcome.notifications.push_back(giveaway.News(outcome.call, "eventGiveaway"));
}

const Commands commands{{"eventGiveaway.configuration", Configure}, {"eventGiveaway.claimReward", Claim}};
const SpinListener listener(Count);
const Reminders reminders{
    {"giveaway_endingsoon_reminder",
     {"The drum is nearly full (party_popper)", "Finish your tasks, and your lot is in the raffle."},
     {"Барабан почти полон (party_popper)", "Закончите задания, и ваш билет участвует в розыгрыше."}}};

}  // namespace

}  // namespace backend
