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

const QuestGiver giver(Find, [](SpinOutcome&, Json&) {}, [](SpinOutcome&, Json& quest) { BeginAnew(quest); });
const SlotPass pass(IsPlayed);

}  // namespace

Json::Object open_quest::Describe(const Playing& who, const std::string& slot) {
  Json::Object quests = std::as_const(who.player.record)["openQuests"].Members();
  const auto isOver = [&](const Json& quest) { return quest["finished"].Truth() || quest["slot"] != slot; };
  if (quests.empty() || isOver(std::prev(quests.end())->second)) {
    const int id = quests.empty() ? firstId : int(std::prev(quests.end())->second["id"].Integer()) + 1;
    while (quests.size() > 1) quests.erase(quests.begin());
    Json quest = MakeQuest(id, who.game.GetSlot(slot), plans[size_t(id) % std::size(plans)], who.player);
    const int64_t coins = std::max(leastCoins, 5 * UsualBetAt(who.player.Level()));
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
