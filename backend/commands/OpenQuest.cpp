#include "OpenQuest.h"

#include <algorithm>
#include <iterator>

#include "../Game.h"
#include "../Quests.h"
#include "../slots/SlotPass.h"

namespace backend {

static const OnlyIn projects{Project::Cobbleton};

namespace {

// The player's record["openQuests"] holds the quest that is played, by its number, and the one before it, to
// which free spins may still belong. They stay when the event ends: whoever has begun may go on to the end.

constexpr int firstId = 2'000'000;
constexpr int64_t leastCoins = 1000, upgrades = 1;
constexpr QuestPlan plans[] = {
    {"make_n_spins", 10}, {"win_n_coins", 10, QuestPlan::Bets}, {"get_icon_n_times", 15}};

Json* Find(Call& call, int64_t id) {
  const std::string key = std::to_string(id);
  if (std::as_const(call.player.record)["openQuests"][key].IsNull()) return nullptr;
  return &call.player.record["openQuests"][key];
}

bool IsPlayed(Call& call, const Slot& slot) {
  for (const auto& [id, quest] : std::as_const(call.player.record)["openQuests"].Members())
    if (quest["slot"] == slot.name && !quest["finished"].Truth()) return true;
  return false;
}

const QuestGiver giver(
    Find, [](SpinOutcome&, Json&) {}, [](SpinOutcome&, Json& quest) { BeginAnew(quest); });
const SlotPass pass(IsPlayed);

}  // namespace

// One follows the other for as long as the event runs, at any bet. So only the first of each run pays well.
Json::Object open_quest::Describe(const Playing& who, const Json& event) {
  const Json &slot = event["slotId"], &run = event["endAt"];
  Json::Object quests = std::as_const(who.player.record)["openQuests"].Members();
  const Json last = quests.empty() ? Json() : std::prev(quests.end())->second;
  const bool isFirst = last["run"] != run || last["slot"] != slot;
  if (isFirst || last["finished"].Truth()) {
    const int id = last.IsNull() ? firstId : int(last["id"].Integer()) + 1;
    while (quests.size() > 1) quests.erase(quests.begin());
    Json quest =
        MakeQuest(id, who.game.GetSlot(slot.Text()), plans[size_t(id) % std::size(plans)], who.player);
    const int64_t usualBet = UsualBetAt(who.player.Level());
    const int64_t coins = isFirst ? std::max(leastCoins, 5 * usualBet) : usualBet;
    quest["run"] = run;
    quest["reward"] = Json::Object{{"money", coins}, {"upgrades", upgrades}};
    quests[std::to_string(id)] = quest;
    who.player.record["openQuests"] = quests;
  }
  const Json& quest = std::prev(quests.end())->second;
  return {{"quest", DescribeQuest(who.player, quest)},
          {"rewardCoins", quest["reward"]["money"]},
          {"rewardUpgrades", upgrades}};
}

}  // namespace backend
