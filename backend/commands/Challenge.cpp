#include <algorithm>

#include "../Deeds.h"
#include "../Events.h"
#include "../Rewards.h"
#include "Reminders.h"

namespace backend {

static const OnlyIn projects{Project::Velmora, Project::Cobbleton};

namespace {

// Levels of points: the player plays the task of each, or takes what lies there. The event's state holds the
// "level" and the "step" where the player stands, counted from 0, and the "task" of the next point to be
// played.

struct Level {
  std::vector<int>
      steps;       // the number of a task, or 0 where a reward lies; the last one holds that of the level
  int64_t reward;  // by the event's scale
};
const std::vector<Level> levels{{{1, 2, 0}, 60},
                                {{1, 0, 2, 3, 0}, 150},
                                {{1, 2, 0, 3, 0, 4, 0}, 400},
                                {{1, 2, 0, 3, 4, 0, 5, 6, 7, 0}, 1000}};
constexpr int64_t rewardOnTheWay = 50;  // on the first level

struct Kind {
  Deed deed;
  int64_t goal;  // on the first level; each further one asks for half as much again, but once is once
};
constexpr Kind kinds[] = {{Deed::Spin, 20},     {Deed::WinCoins, 50}, {Deed::GetBigWin, 1},
                          {Deed::WinCoins, 80}, {Deed::Spin, 30},     {Deed::GetFreeSpins, 1}};

Json NextTask(int64_t scale, int64_t level, int64_t step) {
  const Kind& kind = kinds[size_t(level * 2 + step) % std::size(kinds)];
  const int64_t goal = kind.goal == 1 ? 1 : kind.goal * (2 + level) / 2;
  return MakeTask(int(level * 100 + step + 1), kind.deed, GoalAt(scale, kind.deed, goal));
}

Json::Object Begin(const Playing& who) {
  return {{"level", 0}, {"step", 0}, {"task", NextTask(who.player.Scale(), 0, 0)}};
}

bool IsComplete(const Json& state) { return state["level"].Integer() >= int64_t(levels.size()); }
const Level& LevelOf(const Json& state) {
  return levels[size_t(std::min(state["level"].Integer(), int64_t(levels.size()) - 1))];
}
int64_t StepOf(const Json& state) {
  return IsComplete(state) ? int64_t(LevelOf(state).steps.size()) - 1 : state["step"].Integer();
}
bool IsOnReward(const Json& state) {
  return !IsComplete(state) && LevelOf(state).steps[size_t(StepOf(state))] == 0;
}
bool IsOnLast(const Json& state) { return StepOf(state) + 1 == int64_t(LevelOf(state).steps.size()); }

// Only the fair has a gift each hour, and only Cobbleton a wheel whose colours are upgraded.
Json::Object RewardOf(const Playing& who, const Json& state) {
  const int64_t scale = ScaleOf(who, state);
  if (IsOnLast(state)) return {{"money", LevelOf(state).reward * scale}};
  Json::Object reward{{"money", rewardOnTheWay * (1 + state["level"].Integer()) * scale}, {"x2Exp", 600}};
  if (who.game.project == Project::Velmora)
    reward["x2HourlyBonus"] = 3600;
  else
    reward["upgrades"] = 1;
  return reward;
}

void GoOn(const Playing& who, Json& state) {
  if (IsOnLast(state)) {
    state["level"] += 1;
    state["step"] = 0;
  } else {
    state["step"] = StepOf(state) + 1;
  }
  if (!IsComplete(state) && !IsOnReward(state))
    state["task"] = NextTask(ScaleOf(who, state), state["level"].Integer(), StepOf(state));
}

Json::Object Describe(const Playing& who, const Json& state) {
  Json::Object map{{"level", std::min(state["level"].Integer(), int64_t(levels.size()) - 1) + 1},
                   {"reward4Level", LevelOf(state).reward * ScaleOf(who, state)},
                   {"steps", LevelOf(state).steps},
                   {"currentStep", StepOf(state)},
                   {"quest", DescribeTask(who.player, state["task"])}};
  if (IsOnReward(state)) map["reward"] = RewardOf(who, state);
  return {{"name", "Ascent"}, {"isComplete", IsComplete(state)}, {"map", map}};
}

void TakeReward(const Playing& who, Json& state) {
  if (!IsOnReward(state)) return;
  Grant(who.player, RewardOf(who, state), who.now);
  GoOn(who, state);
}

void LeaveFinishedTask(const Playing& who, Json& state) {
  if (!IsComplete(state) && !IsOnReward(state) && IsFinished(state["task"])) GoOn(who, state);
}

// Whoever has reached a reward in time has it, also when they didn't come to take it.
void GiveLastReward(const Playing& who, Json& state) {
  LeaveFinishedTask(who, state);
  TakeReward(who, state);
}

const TimedEvent challenge{"challenge", Begin, Describe, "endInEvent", GiveLastReward};

// Who asks has seen that the task is finished.
Json::Object Configure(Call& call) {
  if (Json* const state = challenge.Find(call)) LeaveFinishedTask(call, *state);
  return challenge.Reply(call);
}

Json::Object StartQuest(Call& call) {
  challenge.Require(call)["task"]["started"] = true;
  return challenge.Reply(call);
}

// Whoever asks again after a lost answer stands elsewhere by then.
Json::Object Claim(Call& call) {
  TakeReward(call, challenge.Require(call));
  return challenge.Reply(call);
}

void Count(SpinOutcome& outcome) {
  Json* const state = challenge.Find(outcome.call);
  if (!state) return;
  Json& task = (*state)["task"];
  if (!IsComplete(*state) && !IsOnReward(*state) && task["started"].Truth()) CountForTask(task, outcome);
  outcome.notifications.push_back(challenge.News(outcome.call, "eventChallenge"));
}

const Commands commands{{"eventChallenge.configuration", Configure},
                        {"eventChallenge.startQuest", StartQuest},
                        {"eventChallenge.claimReward", Claim}};
const SpinListener listener(Count);
// For both challenges.
const Reminders reminders{{"challenge_endingsoon_reminder",
                           {"The challenge ends soon (alarm_clock)", "Have you taken all your rewards?"},
                           {"Испытание скоро закончится (alarm_clock)", "Все ли награды уже у вас?"}},
                          {"challenge_everyday_reminder",
                           {"How high have you come? (glowing_star)", "The challenge goes on today."},
                           {"Как высоко вы забрались? (glowing_star)", "Испытание сегодня продолжается."}}};

}  // namespace

}  // namespace backend
