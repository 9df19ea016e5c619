/*
 * Plays the server for an event in which turns of a wheel complete puzzles. No state is kept: each
 * command describes a fixed stage, from a waiting turn through a finished puzzle to everything
 * claimed. Asking for the configuration again therefore leads back to the first stage, whatever
 * was claimed before.
 */
#include "debug/OfflineServer.h"

namespace debug {

using framework::JsonArray;
using framework::JsonObject;

namespace {

// A turn that waits wins a part of the third toy. After it the second is complete, and after that all are.
JsonObject Describe(int result, int progress, bool isClaimed, bool isChestClaimed = false) {
  // Progress and goal of each puzzle. Just the second one's progress moves, from 0 to 8 of 8; the
  // first stays at 1 of 2 and the third at 0 of 4.
  const int64_t parts[][2] = {{1, 2}, {progress, 8}, {0, 4}};
  JsonArray puzzles, purchases;
  // Ids start at 1, hence the step back in the table. That leaves 0 free to mean the chest in a
  // claim.
  for (int id = 1; id <= 3; ++id)
    puzzles.Add(JsonObject{{"idPuzzle", id},
                           {"title", "Puzzle " + std::to_string(id) + " title"},
                           {"description", "Puzzle " + std::to_string(id) + " description"},
                           {"progress", parts[id - 1][0]},
                           {"goal", parts[id - 1][1]},
                           {"rewardMoney", 10'000'000},
                           {"isWin", false},
                           {"isClaimed", isClaimed}});
  purchases.Add(JsonObject{{"productId", "gatcha_1"}, {"coins", 8'000'000}, {"plusPercentage", 60}});
  purchases.Add(JsonObject{{"productId", "gatcha_2"}, {"coins", 18'000'000}, {"plusPercentage", 80}});
  purchases.Add(JsonObject{{"productId", "gatcha_3"}, {"coins", 30'000'000}, {"plusPercentage", 100}});
  // The event counts as won as soon as the puzzles are claimed, while the chest has a flag of its
  // own. Its reward is beyond 32 bits, so whoever reads it needs a wider number.
  return {{"config",
           JsonObject{{"name", "Classic"},
                      {"endIn", 1000},
                      {"description", "d"},
                      {"rewardMoney", 55'000'000'000},
                      {"isBuying", false},
                      {"isClaimed", isChestClaimed},
                      {"isWin", isClaimed},
                      {"puzzles", puzzles},
                      {"purchases", purchases},
                      {"fortuneWheel", JsonObject{{"balance", JsonArray{1, 2, 3, 0, 1, 2, 3, 0, 1, 2, 3, 0}},
                                                  {"resultSpin", result}}}}},
          {"showWindow", true}};
}

// Result 3 is the turn that waits. A purchase gets this same answer, and so brings a new turn at
// once.
JsonObject Configure(const JsonObject&) { return Describe(3, 0, false); }
// With -1 no turn is waiting any more, and the second puzzle jumps from 0 to 8 in one go.
JsonObject ClaimSpin(const JsonObject&) { return Describe(-1, 8, false); }
JsonObject ClaimReward(const JsonObject& arguments) {
  // Claiming any puzzle marks all three as claimed; id 0 marks the chest as well.
  const bool isChest = arguments.GetInt("idPuzzle") == 0;
  return Describe(-1, 8, true, isChest);
}

const OfflineFeature feature("gatcha", {{"eventGatcha.configuration", Configure},
                                        {"eventGatcha.startBuy", Configure},
                                        {"eventGatcha.claimSpin", ClaimSpin},
                                        {"eventGatcha.claimReward", ClaimReward, 1}});

}  // namespace

}  // namespace debug
