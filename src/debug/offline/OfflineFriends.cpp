/*
 * Answers the friends' commands with fixed texts and keeps no state, so claiming, waking up and
 * updating leave the next configuration unchanged.
 */
#include "debug/OfflineServer.h"

namespace debug {

namespace {

// The steps pay from 1000 for one friend to 80000 for twenty. With no active friends none is
// reached, which agrees with the reward of 0 here and in the claim.
const OfflineFeature feature(
    "friends", {{"friends.configuration",
                 Always(R"({"rewards": [{"friends": 1, "reward": 1000}, {"friends": 3, "reward": 5000},
                                                      {"friends": 5, "reward": 12000}, {"friends": 10, "reward": 30000},
                                                      {"friends": 20, "reward": 80000}],
                                          "activeFriends": 0, "inactiveFriends": ["11"], "reward": 0,
                                          "timeToReward": 5, "timeToWakeUp": 0, "wakeUpMessage": "Come back!",
                                          "linkFB": ""})")},
                {"friends.claimReward", Always(R"({"reward": 0})")},
                {"friends.wakeUp", Always("{}")},
                {"friends.update", Always("{}")}});

}  // namespace

}  // namespace debug
