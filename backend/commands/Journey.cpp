/*
 * Runs a timed event in which the player finishes five quests in a row for a chest. Begin writes
 * the quests and the chest into the event's state, the quest giver's functions move the player
 * along it during spins, and Describe turns it into the reply. The chest leaves the state through
 * TakeChest, either in Claim or, when the journey has ended, through GiveWhatIsLeft, which stores
 * it in the record until the next Reply pays it. Bought spins that weren't played become coins.
 */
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

struct Stage {
  const char* slot;  // the first one for players who haven't got it yet
  QuestPlan plan;
};
constexpr const char* firstSlot = "Starter";
constexpr int stagesOfRoad = 5;
using Road = std::array<Stage, stagesOfRoad>;
// MakeStage takes these roads in their order and starts again with the first after the fourth.
// Changing the order or the number of roads changes what the quest numbers in saved records stand
// for.
constexpr Road roads[] = {{{{firstSlot, {"make_n_spins", 12}},
                            {"Aqua", {"win_n_coins_for_m_spins", 7, QuestPlan::Bets, 20}},
                            {"Classic", {"break_n_chains", 6}},
                            {"Sherlock", {"get_icon_n_times", 30}},
                            {"Rarure777", {"win_n_coins", 25, QuestPlan::Bets}}}},
                          {{{"Aqua", {"make_n_bets", 15, QuestPlan::Bets}},
                            {firstSlot, {"get_into_portals_n_times", 5}},
                            {"Sherlock", {"get_win_in_n_bets_m_times", 6}},
                            {"Classic", {"get_icon_n_times_for_m_spins", 30, QuestPlan::Count, 20}},
                            {firstSlot, {"win_n_coins_in_freespins", 2, QuestPlan::Bets}}}},
                          {{{"Classic", {"make_n_spins_for_free", 10}},
                            {"BookOfRa", {"win_n_coins_for_spin", 2, QuestPlan::Count, 0, 2}},
                            {"Aqua", {"break_n_chains", 8}},
                            {"Rarure777", {"get_icon_n_times_m_quantity", 3, QuestPlan::Count, 0, 3}},
                            {firstSlot, {"win_n_coins_in_bonus_game", 2, QuestPlan::Bets}}}},
                          {{{firstSlot, {"make_n_spins_on_max_bet", 8}},
                            {"Classic", {"get_icon_n_times_in_sequence", 4}},
                            {"Sherlock", {"win_n_coins_for_2_spins", 4, QuestPlan::Bets}},
                            {"Aqua", {"get_win_in_n_bets_m_times_for_c_spins", 5, QuestPlan::Count, 25}},
                            {"Gnomes", {"get_5_of_a_kind_n_times", 1}}}}};

constexpr int64_t spinsSold = 10;
constexpr const char* spinsProduct = "journey_spins";

// A quest's number tells its road and where it lies there.
Json MakeStage(const Playing& who, int id) {
  // Numbers count from 1 through all roads. For 8 there are 7 stages before it, so it is level 7 %
  // 5 + 1 = 3 of road 7 / 5 = 1, the second one. Number 21 is back at the start of the first road.
  const int stagesBefore = id - 1, level = stagesBefore % stagesOfRoad + 1;
  const Road& road = roads[size_t(stagesBefore / stagesOfRoad) % std::size(roads)];
  const Stage& stage = road[size_t(level) - 1];
  const auto found = who.game.slots.find(stage.slot);
  // A slot that the game doesn't have, or that the player's level hasn't opened, is replaced by
  // the first slot. The plan of the quest stays the same.
  const bool isOpen = found != who.game.slots.end() && found->second.level <= who.player.Level();
  const Slot& slot = isOpen ? found->second : who.game.GetSlot(firstSlot);
  Json quest = MakeQuest(id, slot, stage.plan, who.player);
  // Grows along the road, from 2 usual bets at the first level to 10 at the fifth.
  quest["reward"] = Json::Object{{"money", 2 * UsualBetAt(who.player.Level()) * level}};
  return quest;
}

Json::Object Begin(const Playing& who) {
  const int64_t journeys = who.player.record["journeys"].Integer();
  // The quests below still use the old count: a player's third journey reads 2 here and gets the
  // numbers 11 to 15. Counting on gives the next journey other numbers, even when its road is a
  // repeated one.
  who.player.record["journeys"] = journeys + 1;
  Json::Object quests;
  for (int level = 1; level <= stagesOfRoad; ++level)
    quests[std::to_string(level)] = MakeStage(who, int(journeys) * stagesOfRoad + level);
  // Fixed when the journey begins, so levels that are gained on the way don't change it.
  const Json::Object chest{
      {"money", RewardOf(who.player.Level()) * 3}, {"collectionPacks", 1}, {"x2Exp", 600}};
  return {{"level", 1}, {"quests", quests}, {"reward", chest}, {"isNews", true}};
}

Json& QuestAt(Json& state, int64_t level) { return state["quests"][std::to_string(level)]; }
bool CanClaim(const Json& state) {
  // The last quest is enough to look at, because FindQuest gives out no level before the player
  // has reached it.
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

// With the chest the journey is over, whatever the clock may say later.
Json TakeChest(Json& state) {
  // GiveWhatIsLeft asks CanClaim as well, so without this mark it could store a chest that has
  // already been handed out.
  state["isClaimed"] = true;
  state["endAt"] = 0;
  return state["reward"];
}

// Spins that were bought and not played are given in coins, as is what was paid too late. Whoever has walked
// the whole road finds its chest waiting, though they came too late to open it.
int64_t WorthOfSpins(const Player& player, int64_t spins) { return UsualBetAt(player.Level()) * spins; }
void GiveWhatIsLeft(const Playing& who, Json& state) {
  // The chest is only put aside here; PayForgottenChest grants it, so that the reply can show it
  // to the player.
  if (CanClaim(state)) who.player.record["forgottenChest"] = TakeChest(state);
  int64_t spins = 0;
  // Goes through the whole road, since spins may have been bought for more than one quest.
  for (int level = 1; level <= stagesOfRoad; ++level) spins += TakeBoughtSpins(QuestAt(state, level));
  if (spins > 0)
    GiveLater(who.player, WorthOfSpins(who.player, spins), "For the spins that you didn't need on your way.",
              "За вращения, которые не понадобились вам в пути.");
}

const TimedEvent journey{"journey", Begin, Describe, "endIn", GiveWhatIsLeft};

Json PayForgottenChest(Call& call) {
  // The result isn't needed. Looking for the journey ends one whose time is over, and its chest is
  // then in the record before the next line reads it.
  journey.Find(call);
  Json chest = std::as_const(call.player.record)["forgottenChest"];
  // Removed with the payment, so a second request finds nothing. Without a forgotten chest the
  // Json is null, and Grant has to accept that.
  call.player.record.Remove("forgottenChest");
  Grant(call.player, chest, call.now);
  return chest;
}

Json::Object Reply(Call& call) {
  // Has to come first: the old journey's chest is settled before the reply describes the present
  // one.
  const Json chest = PayForgottenChest(call);
  Json::Object reply = journey.Reply(call);
  // Whoever has seen the journey needs no announcement, so Announce stays silent about it at the
  // next level.
  if (Json* const state = journey.Find(call)) (*state)["isNews"] = false;
  // Renames the key by moving the map's node, which leaves the value itself untouched.
  if (auto configuration = reply.extract("config")) {
    configuration.key() = "configuration";
    reply.insert(std::move(configuration));
  }
  if (!chest.IsNull()) reply["reward"] = chest;
  return reply;
}

Json::Object Claim(Call& call) {
  Json* const state = journey.Find(call);
  // Only a journey that is still running can refuse. If it has ended there is no state, and Reply
  // below pays the chest that was put aside, so a late claim still succeeds.
  if (state && !CanClaim(*state)) throw CommandError(WrongRequest, "The road isn't done");
  if (state) Grant(call.player, TakeChest(*state), call.now);
  return Reply(call);
}

// --- In its slots

Json* FindQuest(Call& call, int64_t id) {
  Json* const state = journey.Find(call);
  // Stops at the player's level, so later quests can't be played ahead. Null means that there is
  // no journey or that the quest isn't open yet.
  for (int level = 1; state && level <= (*state)["level"].Integer(); ++level)
    if (QuestAt(*state, level)["id"] == id) return &QuestAt(*state, level);
  return nullptr;
}

void GoOn(SpinOutcome& outcome, Json&) {
  Json& state = journey.Require(outcome.call);
  // Stays at 5 after the last quest; that the road is done is told by the quest's "finished" and
  // not by the level.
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
  // The purchase doesn't name a quest, so the spins go to the one at the present level. If there
  // is no journey or AddSpins refuses, the player gets ten usual bets in coins instead.
  if (state && AddSpins(QuestAt(*state, (*state)["level"].Integer()), spinsSold)) return {};
  const int64_t coins = WorthOfSpins(purchase.player, spinsSold);
  purchase.player.Pay(coins);
  return {{"coins", coins}};
}

// The level that brings the player's first journey tells of it, and the last ones before that how far it is.
void Announce(SpinOutcome& outcome) {
  constexpr int mostLevelsLeft = 3;
  const auto isLevelUp = [](const Json& news) { return news["type"] == "levelUp"; };
  const auto level = std::ranges::find_if(outcome.notifications, isLevelUp);
  // Most spins bring no new level and end here.
  if (level == outcome.notifications.end()) return;
  if (const int left = journey.LevelsLeft(outcome.call); left > 0 && left <= mostLevelsLeft)
    (*level)["nextEventQuest"] = Json::Object{{"deltaLevel", left}};
  Json* const state = journey.Find(outcome.call);
  // Reads the mark and clears it in one step, so the journey is announced once.
  if (!state || !std::exchange((*state)["isNews"], Json(false)).Truth()) return;
  (*level)["eventQuest"] =
      Json::Object{{"title", ""},         {"description", ""},
                   {"image", ""},         {"endIn", (*state)["endAt"].Integer() - outcome.call.now},
                   {"name", "Lamplight"}, {"reward", (*state)["reward"]}};
}

// Keeps the quest's number and therefore its stage, while slot and reward are chosen again by the
// player's present level.
Json PlanOneAnew(Call& call, const Json& quest) { return MakeStage(call, int(quest["id"].Integer())); }

const QuestGiver giver(FindQuest, GoOn, OfferSpins, PlanOneAnew);
const SpinListener listener(Announce);
const Products products{{.id = spinsProduct,
                         .price = 0.99,
                         .card = {{"coins", 50'000}, {"show_window", true}},
                         .give = GiveSpins}};
// Starting to buy changes nothing and just gets the configuration; the spins themselves come
// through GiveSpins.
const Commands commands{{"eventQuest.configuration", Reply},
                        {"eventQuest.startBuySpins", Reply},
                        {"eventQuest.claimReward", Claim}};
const Reminders reminders{
    {"journey_24h_notif",
     {"The lamps go out soon (electric_light_bulb)", "The chest at the end of the road still waits."},
     {"Фонари скоро погаснут (electric_light_bulb)", "Сундук в конце дороги ещё ждёт."}}};

}  // namespace

}  // namespace backend
