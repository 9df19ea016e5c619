#include "QuestMap.h"

#include <algorithm>
#include <array>
#include <ranges>
#include <utility>
#include <vector>

#include "../Quests.h"
#include "RaiseBet.h"

namespace backend {

static const OnlyIn projects{Project::Cobbleton};

namespace {

// A map of islands, one for each level. Where a slot has its island, a player makes their first spins in it,
// and all other islands let them choose among quests in the slots that are open. Any finished quest leads on
// to the next island.
//
// record["map"] holds the "level" whose quests these are, the "quests" by their numbers, and whether the
// player could bet the highest when they were made ("canBetHighest"). New ones are made when the map is asked
// for, not when one ends: free spins that are still left belong to the old one.

using Plans = std::vector<QuestPlan>;
using enum QuestPlan::Unit;

// Known from the first island on. They grow with the levels.
const Plans firstPlans{
    {"make_n_spins", 10}, {"get_icon_n_times", 20}, {"win_n_coins", 12, Bets}, {"make_n_bets", 12, Bets}};
// Each has an island on which it comes for the first time.
const Plans laterPlans{{"break_n_chains", 5},
                       {"make_n_spins_on_max_bet", 8},
                       {"get_into_portals_n_times", 5},
                       {"get_win_in_n_bets_m_times", 6},
                       {"win_n_coins_in_freespins", 2, Bets},
                       {"get_icon_n_times_m_quantity", 3, Count, 0, 3},
                       {"win_n_coins_for_spin", 2, Count, 0, 2},
                       {"win_n_coins_in_bonus_game", 2, Bets},
                       {"get_icon_n_times_in_sequence", 4},
                       {"win_n_coins_for_2_spins", 4, Bets},
                       {"get_5_of_a_kind_n_times", 1}};
// For the hard islands.
const Plans limitedPlans{{"win_n_coins_for_m_spins", 7, Bets, 20},
                         {"get_icon_n_times_for_m_spins", 30, Count, 20},
                         {"get_win_in_n_bets_m_times_for_c_spins", 5, Count, 25}};
constexpr std::string_view planOfNewSlot = "make_n_spins_for_free";

// Not every slot has what some plans need.
std::string_view SlotNeededBy(const QuestPlan& plan) {
  if (plan.type.ends_with("freespins") || plan.type.ends_with("bonus_game")) return "Starter";
  if (plan.type == "get_into_portals_n_times") return "Starter";
  if (plan.type == "get_5_of_a_kind_n_times") return "Gnomes";
  return {};
}

// --- The islands

enum class Island { Plain, New, Bonus, Hard };
// The third of a dozen is a bonus, the ninth is hard, and the sixth, eleventh and twelfth bring something
// new.
struct Place {
  Island kind = Island::Plain;
  size_t news = 0;  // how many of the later plans have come by then
};
Place PlaceOf(int level) {
  const size_t dozen = size_t(level - 1) / 12, number = size_t(level - 1) % 12 + 1;
  const size_t before = dozen * 3 + (number >= 6) + (number >= 11) + (number >= 12);
  const size_t news = std::min(before, laterPlans.size());
  if (number == 3) return {Island::Bonus, news};
  if (number == 9) return {Island::Hard, news};
  const bool isNew = (number == 6 || number == 11 || number == 12) && before <= laterPlans.size();
  return {isNew ? Island::New : Island::Plain, news};
}

std::vector<const Slot*> SlotsByLevel(const Game& game) {
  std::vector<const Slot*> slots;
  for (const auto& [name, slot] : game.slots)
    if (!slot.vip) slots.push_back(&slot);
  std::ranges::sort(slots, {}, &Slot::level);
  return slots;
}

// --- Their quests

constexpr int idsOfLevel = 10, mostQuests = 3;
constexpr int64_t coinsOfIsland = 250;  // and a usual bet

Json PlanQuest(const Player& player, int id, const Slot& slot, const QuestPlan& plan, int level, int worth) {
  Json quest = MakeQuest(id, slot, plan, player);
  quest["reward"] = Json::Object{{"money", (coinsOfIsland + UsualBetAt(level)) * worth}, {"upgrades", 1}};
  return quest;
}

// Chance helps with some (WishForQuest), so that they win more than they cost, and others are hard as they
// are.
bool StaysShort(const QuestPlan& plan) {
  constexpr std::string_view types[] = {"get_5_of_a_kind_n_times", "get_icon_n_times_in_sequence",
                                        "win_n_coins_for_2_spins", "win_n_coins_in_freespins",
                                        "win_n_coins_in_bonus_game"};
  return std::ranges::count(types, plan.type) > 0;
}

// In the order in which they are offered.
Plans PlansFor(int level) {
  const auto [kind, news] = PlaceOf(level);
  if (kind == Island::Hard) return limitedPlans;
  Plans known = firstPlans;
  known.insert(known.end(), laterPlans.begin(), laterPlans.begin() + ptrdiff_t(news));
  for (QuestPlan& plan : known)
    if (!StaysShort(plan)) plan.goal += plan.goal * std::min(level, 60) / 20;
  if (kind == Island::New) std::ranges::rotate(known, known.end() - 1);
  const auto others = known.begin() + (kind == Island::New);
  std::rotate(others, others + mostQuests * level % (known.end() - others), known.end());
  return known;
}

// Spins at the highest bet are for those who can lose some.
bool CanBetHighest(const Game& game, const Player& player) {
  constexpr int64_t spins = 100;
  const Slot& usual = game.GetSlot("Starter");
  return usual.BetsAt(player.Level()).back() * int64_t(usual.lines.size()) * spins <= player.Money();
}

Json::Object MakeQuests(const Game& game, const Player& player, bool canBetHighest) {
  const int level = player.Level();
  std::vector<const Slot*> open = SlotsByLevel(game);
  std::erase_if(open, [&](const Slot* slot) { return slot->level > level; });
  const Slot* const newest = open.back();
  const int id = level * idsOfLevel;
  if (newest->level == level) {
    const QuestPlan plan{planOfNewSlot, std::min(5, level + 2)};
    return {{std::to_string(id), PlanQuest(player, id, *newest, plan, level, 1)}};
  }

  const Island kind = PlaceOf(level).kind;
  const int worth = kind == Island::Bonus ? 3 : kind == Island::Hard ? 2 : 1;
  const size_t count = std::min<size_t>(mostQuests, open.size());
  // Each island has a mixture of its own, so that all slots get their turn.
  std::ranges::shuffle(open, Random(uint64_t(id)));
  Json::Object quests;
  for (const QuestPlan& plan : PlansFor(level)) {
    const std::string_view needed = SlotNeededBy(plan);
    const auto slot = needed.empty() ? open.begin() : std::ranges::find(open, needed, &Slot::name);
    if (slot == open.end() || quests.size() >= count) continue;
    if (plan.type == "make_n_spins_on_max_bet" && !canBetHighest) continue;
    const int next = id + int(quests.size());
    quests[std::to_string(next)] = PlanQuest(player, next, **slot, plan, level, worth);
    open.erase(slot);
  }
  return quests;
}

// Null once the player has flown on, as the spin does that ends a quest: other islands have other quests.
Json PlanOneAnew(Call& call, const Json& quest) {
  const bool canBetHighest = std::as_const(call.player.record)["map"]["canBetHighest"] != false;
  const Json planned = MakeQuests(call.game, call.player, canBetHighest);
  return planned[std::to_string(quest["id"].Integer())];
}

Json& FindMap(Call& call) {
  Json& map = call.player.record["map"];
  const int level = call.player.Level();
  if (std::as_const(map)["level"] != level) {
    const bool canBetHighest = CanBetHighest(call.game, call.player);
    map = Json::Object{{"level", level},
                       {"quests", MakeQuests(call.game, call.player, canBetHighest)},
                       {"canBetHighest", canBetHighest}};
  }
  const Json::Object quests = std::as_const(map)["quests"].Members();
  for (const auto& [id, quest] : quests) EaseIfTooDear(call, map["quests"][id], PlanOneAnew);
  return map;
}

// --- The commands

Json::Object DescribeSpecialIslands(int last) {
  Json::Array hard, bonus, news;
  for (int level = 1; level <= last; ++level) {
    const Place place = PlaceOf(level);
    if (place.kind == Island::Hard) hard.push_back(level);
    if (place.kind == Island::Bonus) bonus.push_back(level);
    if (place.kind == Island::New)
      news.push_back(Json::Object{{"level", level}, {"type", laterPlans[place.news - 1].type}});
  }
  return {{"hard", hard}, {"bonus", bonus}, {"new", news}};
}

Json::Object DescribeMap(Call& call) {
  constexpr int accessLevel = 3, seenAhead = 20;
  Json::Array quests, islands;
  for (const auto& [id, quest] : std::as_const(FindMap(call))["quests"].Members())
    quests.push_back(DescribeQuest(call.player, quest));
  const int level = call.player.Level();
  const auto slots = SlotsByLevel(call.game);
  for (const Slot* slot : slots)
    islands.push_back(Json::Object{{"slot", slot->name}, {"level", slot->level}});
  Json::Object map{
      {"quests", quests},
      {"map", islands},
      {"accessLevel", accessLevel},
      {"typesIslands", DescribeSpecialIslands(std::max(slots.back()->level, level + seenAhead))}};
  const auto next = std::ranges::upper_bound(slots, level, {}, &Slot::level);
  if (next != slots.end()) map["nextSlot"] = (*next)->name;
  return map;
}

// One of them leads on, and the others count no more. Its free spins are still played for it.
Json* FindQuest(Call& call, int64_t id) {
  const std::string key = std::to_string(id);
  const Json& quests = std::as_const(call.player.record)["map"]["quests"];
  const auto isDone = [](const auto& quest) { return quest.second["finished"].Truth(); };
  if (quests[key].IsNull()) return nullptr;
  if (!quests[key]["finished"].Truth() && std::ranges::any_of(quests.Members(), isDone)) return nullptr;
  return &call.player.record["map"]["quests"][key];
}

void FlyOn(SpinOutcome& outcome, Json&) {
  Player& player = outcome.call.player;
  const int next = int(std::as_const(player.record)["map"]["level"].Integer()) + 1;
  player.record["exp"] = std::max(player.record["exp"].Integer(), ExperienceAt(next));
}

void BeginAgain(SpinOutcome& outcome, Json& quest) {
  BeginAnew(quest);
  Json::Object progress{{"progress", Json::Array{0}}};
  for (const char* const key : {"goal", "finished", "reward", "state"})
    progress[key] = std::as_const(quest)[key];
  outcome.notifications.push_back(Json::Object{{"type", "questFailed"}, {"questProgress", progress}});
}

const QuestGiver giver(FindQuest, FlyOn, BeginAgain, PlanOneAnew);

// A new level comes with a quest's end, when nobody thinks of the bets that it opens. They are told of in the
// next quest that a higher bet brings to its end sooner.
const SpinListener higherBets([](SpinOutcome& outcome) {
  const Json* const quest = FindQuest(outcome.call, outcome.call.arguments["quest_id"].Integer());
  if (!quest || (*quest)["finished"].Truth() || !(*quest)["type"].Text().starts_with("win_n_coins")) return;
  Json& known = outcome.call.player.record["betsToldAt"];
  known = known.Integer(1);
  TellOfHigherBet(outcome, known, "betUp");
});
const Commands commands{{"x_slots.map", DescribeMap}};

// --- For testers: any kind of quest in any slot

constexpr int firstTrial = 1'000'000, trialsOfSlot = 100;

Plans AllPlans() {
  Plans all{{planOfNewSlot, 10}};
  for (const Plans* const plans : {&firstPlans, &laterPlans, &limitedPlans})
    all.insert(all.end(), plans->begin(), plans->end());
  return all;
}

Json PlanTrial(const Call& call, int64_t id) {
  const auto slots = SlotsByLevel(call.game);
  const Plans plans = AllPlans();
  const size_t number = size_t(id) - firstTrial;  // that of a smaller id is beyond all slots
  const size_t slot = number / trialsOfSlot, plan = number % trialsOfSlot;
  if (slot >= slots.size() || plan >= plans.size()) throw CommandError(WrongRequest, "No such quest");
  return PlanQuest(call.player, int(id), *slots[slot], plans[plan], call.player.Level(), 1);
}

Json::Object ListTrials(Call& call) {
  const auto slots = SlotsByLevel(call.game);
  const auto slot = std::ranges::find(slots, call.arguments["slot"].Text(), &Slot::name);
  if (slot == slots.end()) throw CommandError(WrongRequest, "No such slot");
  Json::Array quests;
  for (size_t i = 0; i < AllPlans().size(); ++i) {
    const int64_t id = firstTrial + (slot - slots.begin()) * trialsOfSlot + int64_t(i);
    quests.push_back(
        Json::Object{{"level", (*slot)->level}, {"quest", DescribeQuest(call.player, PlanTrial(call, id))}});
  }
  return {{"quests", quests}};
}

Json::Object SetTrial(Call& call) {
  const int64_t id = call.arguments["quest_id"].Integer();
  FindMap(call);
  if (const Json* const quest = FindQuest(call, id); !quest || call.arguments["replace"].Truth())
    call.player.record["map"]["quests"][std::to_string(id)] = PlanTrial(call, id);
  return {};
}

const Commands forTesters{{{"x_slots.debug.quests", ListTrials}, {"x_slots.debug.set", SetTrial}},
                          Commands::Needs::Tester};

}  // namespace

// Of several that have begun it is that of the slot where the player was last.
void quest_map::DescribeNextLevel(const Game& game, const Player& player, Json::Object& profile) {
  const Json& map = player.record["map"];
  const Json quests = map["level"] == player.Level()
                          ? map["quests"]
                          : Json(MakeQuests(game, player, CanBetHighest(game, player)));
  const Json* followed = nullptr;
  for (const auto& [id, quest] : quests.Members())
    if (!followed || quest["slot"] == player.record["lastSlot"]) followed = &quest;
  if (!followed) return;
  const int64_t exp = player.record["exp"].Integer(), progress = (*followed)["progress"].Integer();
  profile["currentLevelExp"] = exp - progress;
  profile["nextLevelExp"] = exp - progress + (*followed)["goal"].Integer();
  profile["nextLevelReward"] = (*followed)["reward"]["money"];
  profile["nextLevelRewardFW"] = (*followed)["reward"]["upgrades"];
}

}  // namespace backend
