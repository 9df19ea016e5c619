/*
 * Gives a player daily missions on drawn slots, counts spins toward them, and pays for each one
 * and for the whole day. Describe turns what is left of an earlier day into a gift and then begins
 * a new one; Count adds progress after spins, and Claim pays for what is done. Count ignores and
 * Claim refuses a record that isn't of today, so spins count only once the day has been begun.
 */
#include <algorithm>

#include "../Deeds.h"
#include "../Game.h"
#include "../Rewards.h"
#include "Gifts.h"
#include "Reminders.h"

namespace backend {

static const OnlyIn projects{Project::Velmora};

// The player's record["missions"] holds the "day", by its number, its "tasks", each with "slot", "progress"
// and "isClaimed", whether the reward for them all "isClaimed", and the "scale" by which all coins of this
// day count.

namespace {

struct Task {
  Deed deed;
  int64_t goal;
  int64_t coins;  // by the day's scale, as a goal of coins
};

}  // namespace

// Stored tasks don't say what their deed is: entry i of the record is read by entry i here, and
// its id is i + 1. Another number of entries makes IsToday fail, so a new day begins, but
// reordering them would let stored progress count for another deed.
constexpr Task tasks[] = {{Deed::Spin, 20, 30}, {Deed::Win, 10, 40}, {Deed::WinCoins, 20, 50}};

constexpr int firstLevel = 3;

// Stands for all tasks of the day in a claim.
constexpr int64_t wholeDay = 0;
// Multiplied by the day's scale, unlike the packs: at a scale of 5 the whole day brings 600 coins
// and still 2 packs.
constexpr int64_t dayCoins = 120;
constexpr int64_t dayPacks = 2;

// The scale is stored when the day begins, so goals and rewards stay put if the player's own scale
// changes meanwhile.
static int64_t ScaleOf(const Player& player) {
  return player.record["missions"]["scale"].Integer(player.Scale());
}
static int64_t GoalOf(const Player& player, size_t task) {
  return GoalAt(ScaleOf(player), tasks[task].deed, tasks[task].goal);
}
static int64_t CoinsOf(const Player& player, size_t task) { return ScaleOf(player) * tasks[task].coins; }
static int64_t CoinsOfDay(const Player& player) { return ScaleOf(player) * dayCoins; }

// The tasks may have changed since the day began.
static bool IsToday(const Call& call) {
  const Json& state = call.player.record["missions"];
  return state["day"] == call.now / day && state["tasks"].Items().size() == std::size(tasks);
}

// Replaces the whole record, so Describe first gives away what is left in the old one.
static void BeginDay(Call& call) {
  std::vector<std::string> openSlots;
  for (const auto& [name, slot] : call.game.slots)
    if (!slot.vip && slot.level <= call.player.Level()) openSlots.push_back(name);
  if (openSlots.empty()) throw CommandError(WrongRequest, "No slot is open");

  Json::Array begun;
  for (size_t i = 0; i < std::size(tasks); ++i) {
    const std::string slot = DrawFrom(call.game.random, openSlots);
    begun.push_back(Json::Object{{"slot", slot}, {"progress", 0}, {"isClaimed", false}});
    // The last name stays, so that there is still one to draw. With two open slots the first two
    // tasks get one each, and the third repeats the second.
    if (openSlots.size() > 1) std::erase(openSlots, slot);  // another one each time
  }
  call.player.record["missions"] = Json::Object{
      {"day", call.now / day}, {"tasks", begun}, {"isClaimed", false}, {"scale", call.player.Scale()}};
}

static bool IsDone(const Player& player, size_t task) {
  return player.record["missions"]["tasks"].Items()[task]["progress"].Integer() >= GoalOf(player, task);
}
static bool IsDone(const Player& player) {
  for (size_t task = 0; task < std::size(tasks); ++task)
    if (!IsDone(player, task)) return false;
  return true;
}

// What was done on an earlier day and never taken waits as a gift.
static void GiveLeftRewards(Call& call) {
  const Json state = std::as_const(call.player.record)["missions"];
  // A record with another number of tasks can't be matched to the table, so nothing is given for
  // it.
  if (IsToday(call) || state["tasks"].Items().size() != std::size(tasks)) return;
  int64_t coins = 0;
  for (size_t task = 0; task < std::size(tasks); ++task)
    if (IsDone(call.player, task) && !state["tasks"].Items()[task]["isClaimed"].Truth())
      coins += CoinsOf(call.player, task);
  // The whole day is owed apart from its tasks. At a scale of 1, with all done and nothing
  // claimed, the sum is 30 + 40 + 50 + 120 = 240 coins.
  if (IsDone(call.player) && !state["isClaimed"].Truth()) {
    coins += CoinsOfDay(call.player);
    call.player.record["adminBonus"]["collectionPacks"] += dayPacks;
  }
  if (coins > 0) GiveLater(call.player, coins, "For your missions of yesterday", "За ваши вчерашние задания");
  // Comes last, since IsDone and CoinsOf read the record until here. Without it a second call,
  // from Describe or as a gift source, would give everything again.
  call.player.record.Remove("missions");
}

static Json::Object Describe(Call& call) {
  if (call.player.Level() < firstLevel) return {};
  GiveLeftRewards(call);
  if (!IsToday(call)) BeginDay(call);
  const Json& state = std::as_const(call.player.record)["missions"];
  Json::Array missions;
  for (size_t i = 0; i < std::size(tasks); ++i) {
    Json::Object mission = state["tasks"].Items()[i].Members();
    mission["id"] = int(i) + 1;
    mission["description"] =
        TextOf(tasks[i].deed, call.player, "{objective_count:N0}");  // the client fills it in
    mission["objectiveCount"] = GoalOf(call.player, i);
    mission["rewardInCoins"] = CoinsOf(call.player, i);
    mission["isFinished"] = IsDone(call.player, i);
    missions.push_back(mission);
  }
  return {{"id", wholeDay},
          {"missions", missions},
          {"rewardInCoins", CoinsOfDay(call.player)},
          {"rewardInExp", 0},
          {"rewardInCollectionPacks", dayPacks},
          {"isFinished", IsDone(call.player)},
          {"isClaimed", state["isClaimed"]},
          {"timeToNextDay", day - call.now % day}};
}

// The reward for the whole day comes from a small slot: each of its reels stops on a part of it.
static Json::Object ClaimDay(Call& call, Json& state) {
  // Asks only that the tasks are done, so the day's reward can be taken before theirs.
  if (!IsDone(call.player)) throw CommandError(WrongRequest, "Missions are not finished");
  if (state["isClaimed"].Truth()) throw CommandError(WrongRequest, "Missions are claimed");
  state["isClaimed"] = true;
  const int64_t coins = CoinsOfDay(call.player);
  call.player.Pay(coins);
  call.player.Add("collectionPacks", dayPacks);

  // Only shows what was paid above. The second part is whatever the first leaves, so they add up
  // to the sum paid: 120 coins come as 40 and 80.
  Json::Array rewards{Json::Object{{"type", "coins"}, {"amount", coins / 3}},
                      Json::Object{{"type", "coins"}, {"amount", coins - coins / 3}},
                      Json::Object{{"type", "cards"}, {"amount", dayPacks}}};
  std::ranges::shuffle(rewards, call.game.random);
  return {{"rewards", rewards}};
}

static Json::Object Claim(Call& call) {
  if (!IsToday(call)) throw CommandError(WrongRequest, "These missions are over");
  Json& state = call.player.record["missions"];
  // Without an id this is -1, which is refused below; a fallback of 0 would claim the whole day.
  const int64_t id = call.arguments["id"].Integer(-1);
  if (id == wholeDay) return ClaimDay(call, state);
  if (id < 0 || id > int64_t(std::size(tasks))) throw CommandError(WrongRequest, "No such mission");

  const auto task = size_t(id - 1);
  Json::Array progress = state["tasks"].Items();
  if (!IsDone(call.player, task)) throw CommandError(WrongRequest, "Mission is not finished");
  if (progress[task]["isClaimed"].Truth()) throw CommandError(WrongRequest, "Mission is claimed");
  progress[task]["isClaimed"] = true;
  // The mark was set in a separate list, so it must be written back, or the mission could be
  // claimed twice.
  state["tasks"] = progress;
  call.player.Pay(CoinsOf(call.player, task));
  return {};
}

static void Count(SpinOutcome& outcome) {
  if (!IsToday(outcome.call)) return;
  Json& state = outcome.call.player.record["missions"];
  Json::Array progress = state["tasks"].Items();
  for (size_t i = 0; i < std::size(tasks); ++i) {
    const int64_t before = progress[i]["progress"].Integer(), goal = GoalOf(outcome.call.player, i);
    // A finished task is skipped, so it notifies once. When few slots are open two tasks may share
    // one, and a spin then counts for both.
    if (progress[i]["slot"] != outcome.slot.name || before >= goal) continue;
    // Capped at the goal so that the comparison below notices its being reached: 18 and 5 more
    // with a goal of 20 give 20, not 23.
    const int64_t now = std::min(before + CountOf(tasks[i].deed, outcome), goal);
    progress[i]["progress"] = now;
    if (now == goal) outcome.notifications.push_back(Json::Object{{"type", "mission"}});
  }
  state["tasks"] = progress;
}

// For testers: new missions, and if they are to be easy, one step from their end.
static Json::Object BeginAnew(Call& call) {
  BeginDay(call);
  Json::Array begun = std::as_const(call.player.record)["missions"]["tasks"].Items();
  // A goal of 20 is left at 19, so that the end still comes through Count, with its notification.
  if (call.arguments["easy"].Truth())
    for (size_t i = 0; i < std::size(tasks); ++i) begun[i]["progress"] = GoalOf(call.player, i) - 1;
  call.player.record["missions"]["tasks"] = begun;
  return {};
}

static const Commands commands{{"mission.configuration", Describe}, {"mission.claim", Claim}};
static const GiftSource gifts(GiveLeftRewards);
static const Commands forTesters{{{"test.updateMissions", BeginAnew}}, Commands::Needs::Tester};
static const SpinListener listener(Count);
static const Reminders reminders{
    {"quest_reward_exist_reminder",
     {"Your reward is pinned to the board (trophy)", "Take it before the day ends."},
     {"Награда висит на доске (trophy)", "Заберите её, пока день не кончился."}},
    {"incomplete_quests_reminder",
     {"The tin fellow is waiting (glowing_star)",
      "All of today's missions wind him up. There is still time!"},
     {"Жестяной друг ждёт (glowing_star)", "Его заведут все задания дня вместе. Время ещё есть!"}}};

}  // namespace backend
