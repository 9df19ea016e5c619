/*
 * Answers the quest event with fixed data. Nothing is stored between commands, so buying spins
 * returns the very same stops as the configuration does, and claiming a reward returns an empty
 * object without moving the player on.
 */
#include "debug/OfflineServer.h"

namespace debug {

using framework::JsonArray;
using framework::JsonObject;

namespace {

// The fourth of five stops, with ten seconds left.
JsonObject Configure(const JsonObject&) {
  constexpr int stops = 5, here = 4, spins = 20;
  JsonArray quests;
  // Stops before the current one have their goal as progress, the others start from zero: stop 3
  // shows 3000 of 3000 and is finished, stop 4 shows 0 of 4000. Level, progress and finished all
  // follow from the constant above, so changing it alone moves the player.
  for (int id = 1; id <= stops; ++id)
    quests.Add(JsonObject{{"id", id},
                          {"slot", "Starter"},
                          {"type", "win_n_coins_for_m_spins"},
                          {"description", "Win coins within some spins"},
                          {"goal", 1000 * id},
                          {"progress", id < here ? 1000 * id : 0},
                          {"finished", id < here},
                          {"reward", JsonObject{{"money", 1000 * id}}},
                          {"recommendedBet", 1},
                          {"icon", ""},
                          {"state", JsonObject{{"spinsLimit", spins}, {"spinsLeft", spins}}}});
  return {{"configuration",
           JsonObject{{"name", "Lamplight"},
                      {"level", here},
                      {"endIn", 10},
                      {"canClaim", false},
                      {"quests", quests},
                      {"reward", JsonObject{{"money", 100'000}, {"collectionPacks", 1}, {"x2Exp", 600}}}}}};
}

const OfflineFeature feature("journey", {{"eventQuest.configuration", Configure},
                                         {"eventQuest.startBuySpins", Configure},
                                         {"eventQuest.claimReward", Always("{}")}});

}  // namespace

}  // namespace debug
