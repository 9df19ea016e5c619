#include "QuestBooster.h"

#include <algorithm>
#include <string_view>

#include "../Events.h"

namespace backend::quest_map {

static const OnlyIn projects{Project::Cobbleton};

namespace {

// record["questBoosters"] holds the player's boosters: "all" in the order in which they run, and the "last"
// number. One that runs has its end, "until", and stands first. The player takes the coins of each once.

Json::Object Describe(const Json& booster, Moment now) {
  const bool isRunning = !booster["until"].IsNull();
  Json::Object description = booster.Members();
  description.erase("until");
  description["start"] = isRunning;
  description["endIn"] = isRunning ? booster["until"].Integer() - now : day;  // a waiting one never ends
  return description;
}

// What is given as a reward in all games comes as a booster of experience.
void TakeRewards(Player& player, Moment now) {
  constexpr int64_t minute = 60;
  const Json running = std::as_const(player.record)["boosters"],
             waiting = std::as_const(player.record)["waitingBoosters"];
  for (const int multiplier : {2, 3, 4, 5, 8}) {
    const std::string name = "x" + std::to_string(multiplier);
    const int64_t left = waiting[name].Integer() + std::max<int64_t>(0, running[name].Integer() - now);
    const int64_t minutes = (left + minute - 1) / minute;  // as it was given, a moment ago
    if (minutes > 0) GiveBooster(player, {multiplier, minutes * minute});
  }
  for (const char* const taken : {"boosters", "waitingBoosters"}) player.record.Remove(taken);
}

Json::Array BoostersOf(Player& player, Moment now) {
  TakeRewards(player, now);
  Json::Array all = std::as_const(player.record)["questBoosters"]["all"].Items();
  if (all.empty() || std::as_const(all.front())["until"].IsNull()) return all;
  const int64_t duration = std::as_const(all.front())["duration"].Integer();
  if (SecondsUntil(all.front()["until"], now, duration) <= 0) all.erase(all.begin());
  player.record["questBoosters"]["all"] = all;
  return all;
}

Json::Array DescribeAll(Player& player, Moment now) {
  Json::Array all = BoostersOf(player, now);
  for (Json& booster : all) booster = Describe(booster, now);
  return all;
}

// --- On sale: while the offer runs, each of the bank's packs brings one.

constexpr Booster ofPacks{3, 1800, "payment"};

Json::Object Begin(const Playing&) { return {{"showWindow", true}}; }
Json::Object DescribeOffer(const Playing&, const Json&) {
  return {{"duration", ofPacks.seconds}, {"xp", ofPacks.multiplier}, {"type", ofPacks.origin}};
}
const TimedEvent offer{"questBooster", Begin, DescribeOffer};

const PurchaseListener purchases([](Purchase& purchase) {
  const bool isPack = Products::Get(purchase.card["productId"].Text()).isInBank;
  if (isPack && offer.IsInBank(purchase, true)) GiveBooster(purchase.player, ofPacks);
});

// --- The commands

Json::Object Configure(Call& call) {
  Json::Object config{{"active", DescribeAll(call.player, call.now)}};
  const Json::Object sale = offer.Reply(call);
  const bool isOnSale = !sale.empty();
  if (isOnSale) config["payment"] = sale.at("config");
  return {{"config", config},
          {"showActivateWindow", true},
          {"showEventPresentationWindow", isOnSale && sale.at("showWindow").Truth()},
          {"idToShow", 0}};
}

// The player has seen it. Whoever asks again after a lost answer has its coins.
Json::Object Collect(Call& call) {
  Json::Array all = BoostersOf(call.player, call.now);
  for (Json& booster : all)
    if (booster["id"] == call.arguments["id"] && !booster["wasWindow"].Truth()) {
      call.player.Pay(booster["reward"].Integer());
      booster["wasWindow"] = true;
    }
  call.player.record["questBoosters"]["all"] = std::move(all);
  return {{"active", DescribeAll(call.player, call.now)}, {"user", call.game.ProfileOf(call.player)}};
}

const Commands commands{{"questXp.config", Configure}, {"questXp.window", Collect}};

// Each fifth island has one on it.
const SpinListener spins([](SpinOutcome& outcome) {
  constexpr int islandsToNext = 5;
  Player& player = outcome.call.player;
  TakeRewards(player, outcome.call.now);
  const int island = player.Level() - 1;
  if (outcome.levels < 1 || island % islandsToNext != 0) return;
  const Json::Object booster = GiveBooster(player, {2, 600, "level", UsualBetAt(island)});
  outcome.notifications.push_back(
      Json::Object{{"type", "questXp"}, {"new", Describe(booster, outcome.call.now)}});
});

// Their spins are counted by the reels, or are a gift.
constexpr std::string_view neverBoosted[] = {"break_n_chains", "break_n_chains_for_m_bets",
                                             "make_n_spins_for_free"};

}  // namespace

Json::Object GiveBooster(Player& player, const Booster& booster) {
  Json& state = player.record["questBoosters"];
  state["last"] += 1;
  const Json::Object given{{"id", std::as_const(state)["last"]},
                           {"duration", booster.seconds},
                           {"xp", booster.multiplier},
                           {"reward", booster.coins},
                           {"wasWindow", false},
                           {"type", booster.origin}};
  state["all"].Add(given);
  return given;
}

int64_t BoostFor(const SpinOutcome& outcome, const Json& quest) {
  Call& call = outcome.call;
  if (call.game.project != Project::Cobbleton) return 1;
  if (std::ranges::count(neverBoosted, quest["type"].Text()) > 0) return 1;
  Json::Array all = BoostersOf(call.player, call.now);
  if (all.empty()) return 1;
  Json& first = all.front();
  const int64_t multiplier = std::as_const(first)["xp"].Integer();
  if (!std::as_const(first)["until"].IsNull()) return multiplier;
  if (outcome.isPick || outcome.round.free) return 1;
  first["until"] = call.now + std::as_const(first)["duration"].Integer();
  call.player.record["questBoosters"]["all"] = std::move(all);
  return multiplier;
}

}  // namespace backend::quest_map
