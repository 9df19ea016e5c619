/*
 * Runs the park's three slots: keys open them, and quests follow one another in each. List opens
 * the first slot for a newcomer, moves on from finished quests and plans a slot's first one.
 * Through the QuestGiver, FindQuest finds the quest of a spin and Finish ends it: it hands out
 * finds, tells the tasks of them and leaves the following quest in "next". GoOn later brings that
 * one into "quests". All of this lives in the player's record["park"], which the park's other
 * files share.
 */
#include "Park.h"

#include <algorithm>
#include <utility>

#include "../Game.h"
#include "../Quests.h"
#include "../slots/SlotPass.h"
#include "Reminders.h"

namespace backend {

static const OnlyIn projects{Project::Duskwater};

namespace {

// The slots along the canal. Keys open them, one after the other, and each always has a quest, whose end
// brings some of the finds that lie in this slot (ParkFinds.cpp).
//
// record["park"] holds the numbers of the slots that are "open" and, by their names, the "quests" that are
// played there. A finished quest stays until the client asks for the one after it, which lies in "next": the
// answer to its last spin still tells of it. "scales" is by what the sums were multiplied that players see.

struct Basin {
  int id;
  const char* slot;
  int level, keysSilver, keysGold;
};
constexpr Basin basins[] = {{1, "Indians", 1, 0, 0}, {2, "Pirates", 2, 1, 0}, {3, "Musketeers", 3, 1, 1}};

// The projection compares the text of the names, not their addresses. Gives nullptr for a slot
// outside the park, so callers that dereference it at once must bring a name from the table.
const Basin* FindBasin(std::string_view slot) {
  const auto basin = std::ranges::find(basins, slot, &Basin::slot);
  return basin == std::end(basins) ? nullptr : basin;
}

const Basin& BasinOf(int64_t id) {
  const auto basin = std::ranges::find(basins, id, &Basin::id);
  if (basin == std::end(basins)) throw CommandError(WrongRequest, "No such slot");
  return *basin;
}

// The first quest is a short one: its end brings the first find. None can be lost.
using enum QuestPlan::Unit;
// PlanQuest goes round this table in a circle, and PlanOneAnew tells the kind of a running quest
// by its number alone. Another order or length would make something else of quests that players
// already have.
constexpr QuestPlan plans[] = {{"make_n_spins", 5},
                               {"get_icon_n_times", 12},
                               {"make_n_spins", 8},
                               {"get_icon_n_times_in_sequence", 3},
                               {"break_n_chains", 5},
                               {"win_n_coins", 8, Bets},
                               {"get_into_portals_n_times", 4},
                               {"get_win_in_n_bets_m_times", 5},
                               {"win_n_coins_for_2_spins", 3, Bets},
                               {"make_n_bets", 15, Bets},
                               {"get_icon_n_times_m_quantity", 2, Count, 0, 3}};

// A quest's number tells its slot, and how many there were before it.
constexpr int questsOfSlot = 1000;

// The count of earlier quests picks the plan and makes the number: for Pirates and a count of 12,
// 12 % 11 gives plans[1], and the id is 2 * 1000 + 12 + 1 = 2013. Storing the quest is left to the
// callers.
Json PlanQuest(const Call& call, const Basin& basin, int count) {
  const QuestPlan& plan = plans[size_t(count) % std::size(plans)];
  const int id = basin.id * questsOfSlot + count + 1;
  Json quest = MakeQuest(id, call.game.GetSlot(basin.slot), plan, call.player);
  quest["reward"] = Json::Object{{"money", UsualBetAt(call.player.Level()) * 3 / 5}};
  return quest;
}

// The way back from a quest's number: 2013 % 1000 - 1 is 12 again, so the same plan and id come
// out, but the reward follows the player's present level.
Json PlanOneAnew(Call& call, const Json& quest) {
  const int count = int(quest["id"].Integer() % questsOfSlot) - 1;
  return PlanQuest(call, *FindBasin(quest["slot"].Text()), count);
}

Json::Object DescribeWithReward(const Player& player, const Json& quest) {
  Json::Object description = DescribeQuest(player, quest);
  description["rewardInCoins"] = quest["reward"]["money"];
  return description;
}

// Its first quest is planned when the client asks for it.
void OpenBasin(Player& player, const Basin& basin) { player.record["park"]["open"].Add(basin.id); }

// Without a waiting quest nothing changes, and the finished one stays. Looking through as_const
// keeps the mere question from adding members to the record.
void GoOn(Json& state, const std::string& slot) {
  if (std::as_const(state)["next"][slot].IsNull()) return;
  state["quests"][slot] = std::as_const(state)["next"][slot];
  state["next"].Remove(slot);
}

// An open slot must have its quest by now; List sees to that before it calls this.
Json::Object DescribeBasin(Call& call, const Basin& basin) {
  const Json& record = std::as_const(call.player.record);
  const bool isOpen = park::IsOpen(call.player, basin.id);
  Json::Object slot{{"id", basin.id},
                    {"name", basin.slot},
                    {"displayName", call.game.GetSlot(basin.slot).displayName},
                    {"isVip", false},
                    {"level", basin.level},
                    {"position", basin.level},
                    {"keysSilver", basin.keysSilver},
                    {"keysGold", basin.keysGold},
                    {"isAvailable", isOpen},
                    {"lastSpinAt", record["slots"][basin.slot]["lastSpinAt"].Integer()}};
  if (isOpen) slot["quest"] = DescribeWithReward(call.player, record["park"]["quests"][basin.slot]);
  return slot;
}

Json::Object List(Call& call) {
  Json& state = call.player.record["park"];
  if (std::as_const(state)["open"].IsNull()) OpenBasin(call.player, basins[0]);
  Json::Array slots;
  for (const Basin& basin : basins) {
    // This has to come before the look at "quests" below, or the client would be shown the
    // finished quest again.
    GoOn(state, basin.slot);
    if (park::IsOpen(call.player, basin.id)) {
      // A reference into the record, so assigning to it stores the first quest. One that exists
      // goes to Ease, together with the same quest as it would be planned now.
      Json& quest = state["quests"][basin.slot];
      if (quest.IsNull())
        quest = PlanQuest(call, basin, 0);
      else
        Ease(quest, PlanOneAnew(call, quest));
    }
    slots.push_back(DescribeBasin(call, basin));
  }
  return {{"slots", slots}};
}

Json::Object Open(Call& call) {
  Player& player = call.player;
  const Basin& basin = BasinOf(call.arguments["id"].Integer());
  // The checks stand before the first change, so a refusal costs no keys. Musketeers needs level
  // 3, a silver key and a gold one, and both keys are taken.
  if (park::IsOpen(player, basin.id)) throw CommandError(WrongRequest, "The slot is open");
  if (player.Level() < basin.level || player.record["keysSilver"].Integer() < basin.keysSilver ||
      player.record["keysGold"].Integer() < basin.keysGold)
    throw CommandError(WrongRequest, "Too few keys, or too low a level");
  player.Add("keysSilver", -basin.keysSilver);
  player.Add("keysGold", -basin.keysGold);
  OpenBasin(player, basin);
  park::Reach(call, park::Wish::OpenSlot, basin.id);
  return List(call);
}

// --- In the slots

bool OpensSlot(Call& call, const Slot& slot) {
  const Basin* const basin = FindBasin(slot.name);
  return basin && park::IsOpen(call.player, basin->id);
}

Json* FindQuest(Call& call, int64_t id) {
  if (std::as_const(call.player.record)["park"].IsNull()) return nullptr;
  Json& state = call.player.record["park"];
  for (const Basin& basin : basins) {
    // Asking for the following quest by its number lets the finished one go. With 1005 finished
    // and 1006 in "next", 1005 is still found; asking for 1006 moves it into "quests", where the
    // line below finds it.
    if (std::as_const(state)["next"][basin.slot]["id"] == id) GoOn(state, basin.slot);
    if (std::as_const(state)["quests"][basin.slot]["id"] == id) return &state["quests"][basin.slot];
  }
  return nullptr;
}

void Finish(SpinOutcome& outcome, Json& quest) {
  Call& call = outcome.call;
  const Basin& basin = *FindBasin(outcome.slot.name);
  // Has to be known before the finds are drawn, and uses the booster up.
  const bool isBoosted = park::TakeBooster(call.player, quest["id"].Integer());
  // FindItems runs once, before the loop, so its own notification comes ahead of those about
  // tasks. A find that nobody asks for gives 0 and is passed over.
  for (const int item : park::FindItems(outcome, basin.id, isBoosted))
    if (const int task = park::Reach(call, park::Wish::Find, item))
      outcome.notifications.push_back(
          Json::Object{{"type", "taskCompleted"}, {"id", task}, {"tasks", park::DescribeTasks(call)}});
  // The finished quest's number within its slot is the count of quests before the next one: 1005
  // gives 5, thus plans[5] and the id 1006.
  const Json next = PlanQuest(call, basin, int(quest["id"].Integer() % questsOfSlot));
  call.player.record["park"]["next"][basin.slot] = next;
  outcome.notifications.push_back(Json::Object{{"type", "questCompleted"},
                                               {"rewardInCoins", std::as_const(quest)["reward"]["money"]},
                                               {"userProfile", call.game.ProfileOf(call.player)},
                                               {"nextQuest", DescribeWithReward(call.player, next)}});
}

// --- For testers: any quest of a slot, and any slot without its keys

Json::Object ListTrials(Call& call) {
  const Basin* const basin = FindBasin(call.arguments["slot"].Text());
  if (!basin) throw CommandError(WrongRequest, "No such slot");
  Json::Array quests;
  // Counts from 0 to 10 show each plan once, with the numbers that SetTrial takes: 1001 to 1011
  // for Indians.
  for (int i = 0; i < int(std::size(plans)); ++i)
    quests.push_back(Json::Object{{"level", basin->level},
                                  {"quest", DescribeWithReward(call.player, PlanQuest(call, *basin, i))}});
  return {{"quests", quests}};
}

Json::Object SetTrial(Call& call) {
  // Takes the number apart: 2003 is slot 2 and number 3, thus plans[2]. Just the first round
  // through the table can be set, so 2012 is refused.
  const int64_t id = call.arguments["quest_id"].Integer(), number = id % questsOfSlot;
  const Basin& basin = BasinOf(id / questsOfSlot);
  if (number < 1 || number > std::ssize(plans)) throw CommandError(WrongRequest, "No such quest");
  Json& state = call.player.record["park"];
  // Setting the quest that is being played keeps its progress, unless "replace" is asked for.
  if (std::as_const(state)["quests"][basin.slot]["id"] == id && !call.arguments["replace"].Truth()) return {};
  state["quests"][basin.slot] = PlanQuest(call, basin, int(number) - 1);
  // A quest left in "next" would push out the one just set as soon as GoOn runs.
  state["next"].Remove(basin.slot);
  return {};
}

Json::Object OpenForTesters(Call& call) {
  const Basin& basin = BasinOf(call.arguments["slotId"].Integer());
  // Neither level nor keys count here. Leaving an open slot alone keeps its number from being
  // added twice.
  if (park::IsOpen(call.player, basin.id)) return {};
  OpenBasin(call.player, basin);
  park::Reach(call, park::Wish::OpenSlot, basin.id);
  return {};
}

const Commands forTesters{{{"x_slots.debug.quests", ListTrials},
                           {"x_slots.debug.set", SetTrial},
                           {"y_slots.debug.openSlot", OpenForTesters}},
                          Commands::Needs::Tester};

const SlotPass pass(OpensSlot);
const QuestGiver giver(
    FindQuest, Finish, [](SpinOutcome&, Json&) {}, PlanOneAnew);
const Commands commands{{"y_slots.slots", List}, {"y_slots.open", Open}};
// Each entry has the English title and text, then the Russian ones. A name may come more than
// once, as user_collections does.
const Reminders reminders{
    {"Indians_not_played_slot_reminder",
     {"The drums are calling (triangular_flag_on_post)", "There is a lot to be found in Drumming Plains."},
     {"Барабаны зовут (triangular_flag_on_post)", "В Drumming Plains есть что найти."}},
    {"Pirates_not_played_slot_reminder",
     {"Land ho! (anchor)", "Nobody has looked for finds in Nine Knots yet."},
     {"Земля! (anchor)", "В Nine Knots ещё никто не искал находок."}},
    {"Musketeers_not_played_slot_reminder",
     {"The hare is waiting (glowing_star)", "The first finds of Hare and Rapier are yours."},
     {"Заяц ждёт (glowing_star)", "Первые находки в Hare and Rapier ваши."}},
    {"user_collections",
     {"So little is missing (gem_stone)", "A collection is nearly full. It hides a relic!"},
     {"Осталось совсем немного (gem_stone)", "Коллекция почти полна. В ней прячется реликвия!"}},
    {"user_collections",
     {"The drawer won't shut (sparkle)", "Only a find or two is missing. Will you look for it?"},
     {"Ящик не закрывается (sparkle)", "Не хватает одной-двух находок. Поищете?"}}};

}  // namespace

bool park::IsOpen(const Player& player, int slot) {
  return std::ranges::count(player.record["park"]["open"].Items(), Json(slot)) > 0;
}

// Gives back the very scale it stores, so the sums shown and those paid later agree. What is told
// as 10 * 20 = 200 coins stays 200 when the scale has grown to 25.
int64_t park::TellScale(Player& player, std::string_view what) {
  const int64_t scale = player.Scale();
  player.record["park"]["scales"][what] = scale;
  return scale;
}
int64_t park::ToldScale(const Player& player, std::string_view what) {
  return player.record["park"]["scales"][what].Integer(player.Scale());
}

std::vector<std::string> park::FindClosed(const Player& player) {
  std::vector<std::string> closed;
  for (const Basin& basin : basins)
    if (!IsOpen(player, basin.id)) closed.push_back(basin.slot);
  return closed;
}

}  // namespace backend
