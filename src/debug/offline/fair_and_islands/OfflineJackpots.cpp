/*
 * Gives the offline server made-up replies for two groups of jackpot commands. Both handlers
 * ignore the request and keep nothing between calls. The plain jackpot's amount is drawn anew each
 * time, while the event's reply comes from fixed values and is the same on each call. Claiming the
 * event's reward gets the whole configuration back.
 */
#include <map>

#include "debug/OfflineServer.h"
#include "engine/World.h"

namespace debug {

using framework::JsonArray;
using framework::JsonObject;

namespace {

JsonObject Configure(const JsonObject&) {
  const int amount = engine::World::Current().random.Range(100'000, 1'000'000);
  return {{"configuration", JsonArray{JsonObject{{"slot", "RuzuDerUda"}, {"amount", amount}}}}};
}
const OfflineFeature feature("jackpots", {{"jackpot.configuration", Configure}});

// Six jackpots in three slots. Somebody else has just won the smallest.
JsonObject ConfigureEvent(const JsonObject&) {
  JsonArray jackpots;
  // A std::map goes by key, not by the order written here: the jackpots are sent as Cowboy,
  // Indiana, Musketeers, with each slot's tiers as listed.
  for (const auto& [slot, tiers] :
       std::map<std::string, std::vector<std::string>>{{"Musketeers", {"minor", "major", "grand"}},
                                                       {"Cowboy", {"minor", "major"}},
                                                       {"Indiana", {"minor"}}})
    for (const std::string& tier : tiers) {
      JsonObject jackpot{{"type", tier},           {"slot", slot},         {"amount", 1'000'000},
                         {"moneyInit", 1'000'000}, {"moneyForSecond", 10}, {"secondsFromLastHit", 0}};
      // All three slots have a "minor" tier, so the slot must be tested too; by the tier alone,
      // three jackpots would carry a win.
      if (slot == "Musketeers" && tier == "minor")
        jackpot.SetObject("win", {{"amount", 1'000'000},
                                  {"winnerId", 11},
                                  {"winner", JsonObject{{"name", "Matilda"}, {"avatar", ""}}}});
      jackpots.Add(jackpot);
    }
  return {{"config", JsonObject{{"endIn", 12'345},
                                {"availableBets", JsonArray{1, 2, 5, 10, 20, 50}},
                                {"jackpotBets", JsonArray{20, 50}},
                                {"popUpBets", JsonArray{5, 10, 20, 50}},
                                {"jackpots", jackpots}}},
          {"showWindow", false}};
}
const OfflineFeature event("jackpot_event", {{"eventJackpot.configuration", ConfigureEvent},
                                             {"eventJackpot.claimReward", ConfigureEvent}});

}  // namespace

}  // namespace debug
