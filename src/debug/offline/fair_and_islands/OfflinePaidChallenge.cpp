/*
 * Answers the paid challenge's commands with one made-up challenge. Its handlers all go through
 * Describe and differ only in two flags, whether the steps are started and whether the window
 * shows. Nothing is remembered: a configuration asked after a start tells of steps not started,
 * and startBuy leaves "isPaid" false.
 */
#include "debug/OfflineServer.h"
#include "debug/offline/WinCoinsTask.h"

namespace debug {

using framework::JsonArray;
using framework::JsonObject;

namespace {

// Thirty steps, each nearly half done. The player stands on the first and hasn't got the key.
JsonObject Describe(bool isStarted, bool showWindow) {
  // The percentage is multiplied before it is divided: 1'000'000 * 45 / 100 gives 450'000. In
  // whole numbers 45 / 100 would be 0.
  constexpr int64_t goal = 1'000'000, part = 45;
  JsonArray map;
  for (int id = 1; id <= 30; ++id) {
    JsonObject step = DescribeWinCoinsTask(id, goal, goal * part / 100, isStarted);
    step.SetBoolean("isActive", id == 1);
    step.SetArray("reward", {JsonObject{{"paid", 0}, {"money", 100}, {"x2Exp", 60}},
                             JsonObject{{"paid", 1}, {"money", 200}, {"x8Exp", 60}, {"col", 1}}});
    map.Add(step);
  }
  return {{"config", JsonObject{{"name", "Beacon"},
                                {"endIn", 1000},
                                {"isComplete", false},
                                {"isPaid", false},
                                {"productId", "challenge_key"},
                                {"map", map}}},
          {"showWindow", showWindow}};
}

JsonObject Configure(const JsonObject&) { return Describe(false, true); }
JsonObject StartQuest(const JsonObject&) { return Describe(true, true); }
// The first step stays the active one after a claim.
JsonObject Claim(const JsonObject&) { return Describe(true, false); }

const OfflineFeature feature("paid_challenge", {{"eventChallengePaid.configuration", Configure},
                                                {"eventChallengePaid.startQuest", StartQuest},
                                                {"eventChallengePaid.startBuy", Configure},
                                                {"eventChallengePaid.claimReward", Claim}});

}  // namespace

}  // namespace debug
