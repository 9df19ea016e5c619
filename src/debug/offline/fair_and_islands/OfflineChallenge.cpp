/*
 * Answers the three commands of the challenge event with one map, on which only the flags differ:
 * the quest is not started, started, or complete. Nothing is remembered, so asking for the
 * configuration after a claim shows the quest as not started again.
 */
#include "debug/OfflineServer.h"
#include "debug/offline/WinCoinsTask.h"

namespace debug {

using framework::JsonArray;
using framework::JsonObject;

namespace {

// The last point of the first level, where its reward lies.
JsonObject Describe(bool isStarted, bool isComplete, bool showWindow) {
  const JsonArray steps{1, 2, 0, 3, 0, 4, 0};
  const JsonObject reward{{"money", 67}, {"x2HourlyBonus", 245}, {"x2Exp", 778}};
  const JsonObject map{{"level", 1},
                       {"reward4Level", 10'000'000},
                       {"steps", steps},
                       {"currentStep", steps.Count() - 1},
                       {"quest", DescribeWinCoinsTask(1, 100'000'000, 45'000'000, isStarted)},
                       {"reward", reward}};
  return {{"config",
           JsonObject{{"name", "Ascent"}, {"endInEvent", 1000}, {"isComplete", isComplete}, {"map", map}}},
          {"showWindow", showWindow}};
}

JsonObject Configure(const JsonObject&) { return Describe(false, false, false); }
JsonObject StartQuest(const JsonObject&) { return Describe(true, false, true); }
JsonObject Claim(const JsonObject&) { return Describe(true, true, false); }

const OfflineFeature feature("challenge", {{"eventChallenge.configuration", Configure},
                                           {"eventChallenge.startQuest", StartQuest},
                                           {"eventChallenge.claimReward", Claim}});

}  // namespace

}  // namespace debug
