/*
 * Sets goals for each slot, counts the player's spins and wins towards them, and pays coins and
 * stars for finished levels. Count hears of spin outcomes, adds to the progress and notifies the
 * client when a goal is reached. Describe lists the goals of all slots, and Claim pays for one
 * level and moves the goal to the next. They share the player's record, read through ReadGoals,
 * and the ids that FirstId counts out.
 */
#include <algorithm>

#include "../Deeds.h"
#include "../Game.h"
#include "Reminders.h"

namespace backend {

static const OnlyIn projects{Project::Velmora};

// The player's record["achievements"][SLOT] holds for each goal its "level", its "progress" and whether its
// last level "isClaimed"; record["stars"] counts what they were worth: one for the first level, two for the
// second.

namespace {

struct Goal {
  Deed deed;
  const char* icon;  // the client's
  const char *english, *russian;
  int64_t first;  // on the first level; each further one asks for five times as much
};

}  // namespace

// Records and ids know a goal only by its place here: another order would hand a player's progress
// to the wrong goal.
constexpr Goal goals[] = {{Deed::Spin, "spins", "Spinner", "Волчок", 50},
                          {Deed::Win, "wins", "Winner", "Везунчик", 20},
                          {Deed::WinCoins, "coins", "Collector", "Копилка", 1000}};
constexpr int lastLevel = 3;
constexpr int levelOfAchievements = 6;  // from which the lobby shows them
constexpr int64_t coinsOfLevel = 1000;

// The spinner asks for 50, 250 and 1250 spins on its three levels. Progress isn't set back between
// them, so the second level takes 200 more spins, not 250.
static int64_t CountFor(const Goal& goal, int64_t level) {
  int64_t count = goal.first;
  for (int64_t i = 1; i < level; ++i) count *= 5;
  return count;
}

static Json::Array ReadGoals(const Player& player, const std::string& slot) {
  Json::Array states = player.record["achievements"][slot].Items();
  // Fills up what the record lacks, so that a slot never played reads as a full list of goals on
  // level 1. The list is a copy: Count and Claim must write it back for a change to last.
  states.resize(std::size(goals), Json::Object{{"level", 1}, {"progress", 0}, {"isClaimed", false}});
  return states;
}

// As the client writes numbers: the text is shown as it stands.
static std::string WriteNumber(int64_t number, bool isRussian) {
  std::string text = std::to_string(number);
  // Goes from the end, so that the places still to come don't shift: 1234567 becomes 1234,567 and
  // then 1,234,567. The Russian separator is a no-break space.
  for (int64_t i = std::ssize(text) - 3; i > 0; i -= 3) text.insert(size_t(i), isRussian ? "\u00a0" : ",");
  return text;
}

static bool IsFinished(const Goal& goal, const Json& state) {
  return state["progress"].Integer() >= CountFor(goal, state["level"].Integer());
}

// Numbers the goals of all slots from 1 on.
static int64_t FirstId(const Game& game, const std::string& slot) {
  // With three goals, the first slot has the ids 1 to 3 and the second 4 to 6. An added slot can
  // shift the ids of others, while the record goes by the slot's name and stays as it is.
  return 1 + int64_t(std::size(goals)) * std::distance(game.slots.begin(), game.slots.find(slot));
}

static Json::Object DescribeHourlyBonus(const Player& player) {
  const int64_t stars = player.record["stars"].Integer();
  const int level = player.Level();
  return {
      {"level", stars / starsForHourlyBonus},
      {"current", HourlyCoinsAt(level, stars)},
      {"next", HourlyCoinsAt(level, stars + starsForHourlyBonus)},
      {"stars", Json::Object{{"current", stars % starsForHourlyBonus}, {"require", starsForHourlyBonus}}}};
}

static Json::Object Describe(Call& call) {
  Json::Array achievements;
  int unclaimed = 0;
  const bool isRussian = call.player.IsRussian();
  for (const auto& [name, slot] : call.game.slots) {
    const Json::Array states = ReadGoals(call.player, name);
    for (size_t i = 0; i < std::size(goals); ++i) {
      const int64_t level = states[i]["level"].Integer();
      // Begins with the stored members, so that level, progress and isClaimed reach the client
      // too.
      Json::Object achievement = states[i].Members();
      achievement["id"] = FirstId(call.game, name) + int64_t(i);
      achievement["slot"] = name;
      achievement["title"] = isRussian ? goals[i].russian : goals[i].english;
      achievement["icon"] = goals[i].icon;
      achievement["description"] =
          TextOf(goals[i].deed, call.player, WriteNumber(CountFor(goals[i], level), isRussian));
      achievement["objectiveCount"] = CountFor(goals[i], level);
      achievement["rewardInCoins"] = coinsOfLevel * level;
      achievement["rewardInHourlyBonus"] = hourlyCoinsOfStar * level;
      achievement["isFinished"] = IsFinished(goals[i], states[i]);
      // Below the last level isClaimed stays false, since a claim raises the level instead; there
      // a finished goal is by itself an unclaimed one.
      unclaimed += IsFinished(goals[i], states[i]) && !states[i]["isClaimed"].Truth();
      achievements.push_back(achievement);
    }
  }
  return {{"achievements", achievements},
          {"unclaimed", unclaimed},
          {"levelDisplayAchievements", levelOfAchievements},
          {"hourlyBonus", DescribeHourlyBonus(call.player)}};
}

static Json::Object Claim(Call& call) {
  const int64_t id = call.arguments["id"].Integer();
  for (const auto& [name, slot] : call.game.slots) {
    const int64_t first = FirstId(call.game, name);
    // Id 5 is passed over by the first slot, whose ids end at 3, and found in the second as its
    // goal 1, counted from 0.
    if (id < first || id >= first + std::ssize(goals)) continue;
    const int64_t goal = id - first;
    Json::Array states = ReadGoals(call.player, name);
    Json& state = states[size_t(goal)];
    const int64_t level = state["level"].Integer();
    if (state["isClaimed"].Truth() || !IsFinished(goals[goal], state))
      throw CommandError(WrongRequest, "Achievement has no reward");
    // Either way the same level can't be paid twice. With 300 spins, a claim on level 1 leads to
    // level 2, which asks for 250 and can be claimed at once.
    if (level == lastLevel)
      state["isClaimed"] = true;
    else
      state["level"] = level + 1;
    call.player.record["achievements"][name] = states;
    // Stars and coins go by the level just finished, not the new one: all three levels of a goal
    // bring 6 stars and 6000 coins.
    call.player.Add("stars", level);
    call.player.Pay(coinsOfLevel * level);
    return {{"hourlyBonus", DescribeHourlyBonus(call.player)}};
  }
  throw CommandError(WrongRequest, "No such achievement");
}

static void Count(SpinOutcome& outcome) {
  Player& player = outcome.call.player;
  Json::Array states = ReadGoals(player, outcome.slot.name);
  for (size_t i = 0; i < std::size(goals); ++i) {
    const bool wasFinished = IsFinished(goals[i], states[i]);
    states[i]["progress"] += CountOf(goals[i].deed, outcome);
    // Only the spin that crosses the mark is told of: the one from 49 to 50 is, the next isn't,
    // though progress goes on counting.
    if (!wasFinished && IsFinished(goals[i], states[i]))
      outcome.notifications.push_back(Json::Object{
          {"type", "achievement"}, {"id", FirstId(outcome.call.game, outcome.slot.name) + int64_t(i)}});
  }
  player.record["achievements"][outcome.slot.name] = states;
}

static const Commands commands{{"achievement.configuration", Describe}, {"achievement.claim", Claim}};
static const SpinListener listener(Count);
static const Reminders reminders{
    {"achievements_reward_exist_reminder",
     {"You have earned it (trophy)", "A reward waits at the high striker. Come and ring the bell!"},
     {"Вы это заслужили (trophy)", "Награда ждёт у силомера. Приходите и позвоните в колокол!"}},
    {"close_to_new_achievement_reminder",
     {"So close to the next star (glowing_star)", "A few more spins, and the puck goes up."},
     {"До новой звезды чуть-чуть (glowing_star)", "Ещё несколько вращений, и шайба пойдёт вверх."}}};

}  // namespace backend
