#include <algorithm>
#include <array>
#include <utility>

#include "../Events.h"
#include "../Quests.h"
#include "../Rewards.h"
#include "Reminders.h"

namespace backend {

static const OnlyIn projects{Project::Velmora};

namespace {

// A road of five quests, one after the other, with a chest at its end. The event's state holds the "level" at
// which the player stands, counted from 1, and the "quests" by their levels. The player's record["journeys"]
// counts the roads that they have begun: each time it is another one.

enum class Goal { Count, Bets };  // as it stands, or in total bets at the quest's own bet
struct Stage {
  const char* type;
  const char* slot;  // the first one for players who haven't got it yet
  int64_t goal;
  Goal unit = Goal::Count;
  int64_t spins = 0;   // in which it is to be done
  int64_t amount = 0;  // of icons at once, or of total bets in one spin
};
constexpr const char* firstSlot = "Starter";
constexpr int stagesOfRoad = 5;
using Road = std::array<Stage, stagesOfRoad>;
constexpr Road roads[] = {{{{"make_n_spins", firstSlot, 12},
                            {"win_n_coins_for_m_spins", "Aqua", 7, Goal::Bets, 20},
                            {"break_n_chains", "Classic", 6},
                            {"get_icon_n_times", "Sherlock", 30},
                            {"win_n_coins", "Rarure777", 25, Goal::Bets}}},
                          {{{"make_n_bets", "Aqua", 15, Goal::Bets},
                            {"get_into_portals_n_times", firstSlot, 5},
                            {"get_win_in_n_bets_m_times", "Sherlock", 6},
                            {"get_icon_n_times_for_m_spins", "Classic", 30, Goal::Count, 20},
                            {"win_n_coins_in_freespins", firstSlot, 2, Goal::Bets}}},
                          {{{"make_n_spins_for_free", "Classic", 10},
                            {"win_n_coins_for_spin", "BookOfRa", 2, Goal::Count, 0, 2},
                            {"break_n_chains_for_m_bets", "Aqua", 8},
                            {"get_icon_n_times_m_quantity", "Rarure777", 3, Goal::Count, 0, 3},
                            {"win_n_coins_in_bonus_game", firstSlot, 2, Goal::Bets}}},
                          {{{"make_n_spins_on_max_bet", firstSlot, 8},
                            {"get_icon_n_times_in_sequence", "Classic", 4},
                            {"win_n_coins_for_2_spins", "Sherlock", 4, Goal::Bets},
                            {"get_win_in_n_bets_m_times_for_c_spins", "Aqua", 5, Goal::Count, 25},
                            {"get_5_of_a_kind_n_times", "Gnomes", 1}}}};

constexpr int64_t spinsSold = 10;
constexpr const char* spinsProduct = "journey_spins";

// A bet that the player's coins pay for a hundred times.
int64_t FindBet(const Playing& who, const Slot& slot) {
  const auto bets = slot.BetsAt(who.player.Level());
  int64_t found = bets.front();
  for (const int bet : bets)
    if (bet * int64_t(slot.lines.size()) * 100 <= who.player.Money()) found = bet;
  return found;
}

// Chains lie on as many cells as the goal, from the middle outwards; one more layer where there are too few.
Json::Array ChainsFor(int64_t goal) {
  constexpr std::pair<int, int> cells[] = {{0, 1}, {1, 1}, {2, 1}, {0, 0}, {1, 2}};
  Json::Array chains;
  for (int64_t i = 0; i < std::min<int64_t>(goal, std::ssize(cells)); ++i)
    chains.push_back(Json::Object{{"position", Json::Array{cells[i].first, cells[i].second}},
                                  {"count", (goal - i - 1) / std::ssize(cells) + 1}});
  return chains;
}

Json::Object StateFor(const Stage& stage, int64_t totalBet) {
  constexpr int icon = 5;
  const std::string_view type = stage.type;
  Json::Object state;
  if (stage.spins > 0) state["spinsLimit"] = stage.spins;
  if (type.starts_with("get_icon")) state["figure"] = icon;
  if (type.ends_with("m_quantity")) state["iconsCount"] = stage.amount;
  if (type.starts_with("get_win")) state["betsCount"] = totalBet;
  if (type == "win_n_coins_for_spin") state["coinsCount"] = stage.amount * totalBet;
  if (type.starts_with("break_n_chains")) state["chains"] = ChainsFor(stage.goal);
  if (type == "get_into_portals_n_times")
    for (const auto& [reel, row] : {std::pair(0, 0), std::pair(1, 1), std::pair(2, 2)})
      state["portals"].Add(Json::Object{{"position", Json::Array{reel, row}}});
  return state;
}

// The first slot's icons are those of the game, and each other slot has its own.
std::string PictureOf(const Slot& slot, const Json& icon) {
  const std::string name = "slot/icons/" + std::to_string(icon.Integer());
  return slot.name == firstSlot ? name : slot.theme + ":" + name;
}

Json MakeStage(const Playing& who, const Stage& stage, int id, int level) {
  const auto found = who.game.slots.find(stage.slot);
  const bool isOpen = found != who.game.slots.end() && found->second.level <= who.player.Level();
  const Slot& slot = isOpen ? found->second : who.game.GetSlot(firstSlot);
  const int64_t bet = FindBet(who, slot), totalBet = bet * int64_t(slot.lines.size());
  const int64_t goal = stage.goal * (stage.unit == Goal::Bets ? totalBet : 1);
  Json quest = MakeQuest(id, slot, stage.type, goal, StateFor(stage, totalBet));
  quest["recommendedBet"] = bet;
  quest["reward"] = Json::Object{{"money", RewardOf(who.player.Level()) * level}};
  if (const Json figure = std::as_const(quest)["state"]["figure"]; !figure.IsNull())
    quest["icon"] = PictureOf(slot, figure);
  return quest;
}

Json::Object Begin(const Playing& who) {
  const int64_t journeys = who.player.record["journeys"].Integer();
  who.player.record["journeys"] = journeys + 1;
  const Road& road = roads[size_t(journeys) % std::size(roads)];
  Json::Object quests;
  for (int level = 1; level <= stagesOfRoad; ++level)
    quests[std::to_string(level)] =
        MakeStage(who, road[size_t(level) - 1], int(journeys) * stagesOfRoad + level, level);
  const Json::Object chest{
      {"money", RewardOf(who.player.Level()) * 10}, {"collectionPacks", 1}, {"x2Exp", 600}};
  return {{"level", 1}, {"quests", quests}, {"reward", chest}, {"isNews", true}};
}

Json& QuestAt(Json& state, int64_t level) { return state["quests"][std::to_string(level)]; }
bool CanClaim(const Json& state) {
  return state["quests"][std::to_string(stagesOfRoad)]["finished"].Truth() && !state["isClaimed"].Truth();
}
Json::Object Describe(const Playing& who, const Json& state) {
  Json::Array quests;
  for (int level = 1; level <= stagesOfRoad; ++level)
    quests.push_back(DescribeQuest(who.player, state["quests"][std::to_string(level)]));
  return {{"name", "Lamplight"},
          {"canClaim", CanClaim(state)},
          {"level", state["level"]},
          {"quests", quests},
          {"reward", state["reward"]}};
}

const TimedEvent journey{"journey", Begin, Describe};

// Whoever has walked the whole road gets the chest, though they came too late to open it.
Json PayForgottenChest(Call& call) {
  Json& last = call.player.record["running"]["journey"];
  if (!CanClaim(last) || last["endAt"].Integer() > call.now) return {};
  last["isClaimed"] = true;
  Grant(call.player, std::as_const(last)["reward"], call.now);
  return last["reward"];
}

Json::Object Reply(Call& call) {
  const Json chest = PayForgottenChest(call);
  Json::Object reply = journey.Reply(call);
  if (Json* const state = journey.Find(call)) (*state)["isNews"] = false;
  if (auto configuration = reply.extract("config")) {
    configuration.key() = "configuration";
    reply.insert(std::move(configuration));
  }
  if (!chest.IsNull()) reply["reward"] = chest;
  return reply;
}

// With the chest the journey is over.
Json::Object Claim(Call& call) {
  Json* const state = journey.Find(call);
  if (state && !CanClaim(*state)) throw CommandError(WrongRequest, "The road isn't done");
  if (state) {
    Grant(call.player, std::as_const(*state)["reward"], call.now);
    (*state)["isClaimed"] = true;
    (*state)["endAt"] = call.now;
  }
  return Reply(call);
}

// --- In its slots

Json* FindQuest(Call& call, int64_t id) {
  Json* const state = journey.Find(call);
  for (int level = 1; state && level <= (*state)["level"].Integer(); ++level)
    if (QuestAt(*state, level)["id"] == id) return &QuestAt(*state, level);
  return nullptr;
}

void GoOn(SpinOutcome& outcome, Json&) {
  Json& state = journey.Require(outcome.call);
  state["level"] = std::min<int64_t>(state["level"].Integer() + 1, stagesOfRoad);
}

void OfferSpins(SpinOutcome& outcome, Json&) {
  outcome.notifications.push_back(Json::Object{{"type", "questFailedForEvent"},
                                               {"spins", spinsSold},
                                               {"productId", spinsProduct},
                                               {"showWarning", true}});
}

// What was paid when the quest had passed is given in coins.
Json::Object GiveSpins(Purchase& purchase) {
  Json* const state = journey.Find(purchase);
  if (!state || !AddSpins(QuestAt(*state, (*state)["level"].Integer()), spinsSold))
    purchase.player.Pay(RewardOf(purchase.player.Level()) * spinsSold);
  return {};
}

// The level that brings the player's first journey tells of it.
void Announce(SpinOutcome& outcome) {
  const auto isLevelUp = [](const Json& news) { return news["type"] == "levelUp"; };
  const auto level = std::ranges::find_if(outcome.notifications, isLevelUp);
  if (level == outcome.notifications.end()) return;
  Json* const state = journey.Find(outcome.call);
  if (!state || !std::exchange((*state)["isNews"], Json(false)).Truth()) return;
  (*level)["eventQuest"] =
      Json::Object{{"title", ""},         {"description", ""},
                   {"image", ""},         {"endIn", (*state)["endAt"].Integer() - outcome.call.now},
                   {"name", "Lamplight"}, {"reward", (*state)["reward"]}};
}

const QuestGiver giver(FindQuest, GoOn, OfferSpins);
const SpinListener listener(Announce);
const Products products{{.id = spinsProduct, .price = 0.99, .give = GiveSpins}};
const Commands commands{{"eventQuest.configuration", Reply},
                        {"eventQuest.startBuySpins", Reply},
                        {"eventQuest.claimReward", Claim}};
const Reminders reminders{
    {"journey_24h_notif",
     {"The lamps go out tomorrow (lantern)", "The chest at the end of the road still waits."},
     {"Завтра фонари погаснут (lantern)", "Сундук в конце дороги ещё ждёт."}}};

}  // namespace

}  // namespace backend
