/*
 * Answers promo code commands with fixed data: the same six rewards are listed in the
 * configuration and in the reply to a used code. Nothing is remembered between calls, so one code
 * succeeds as often as it is sent.
 */
#include "debug/OfflineServer.h"

namespace debug {

using framework::JsonArray;
using framework::JsonObject;

namespace {

// Every promo code is a good one. Boosters are called by what they multiply.
JsonArray Rewards() {
  JsonArray rewards;
  for (const auto& [type, value] : std::initializer_list<std::pair<const char*, int>>{
           {"coins", 1000}, {"2", 200}, {"3", 300}, {"4", 400}, {"5", 500}, {"8", 800}})
    rewards.Add(JsonObject{{"type", type}, {"value", value}});
  return rewards;
}

JsonObject Configure(const JsonObject&) {
  return {{"config", JsonObject{{"showStartWindow", true}, {"rewards", Rewards()}}}};
}
// The arguments are ignored, so even an empty code succeeds.
JsonObject UseCode(const JsonObject&) {
  return {{"success", true}, {"errorCode", 0}, {"rewards", Rewards()}};
}

const OfflineFeature feature("gift", {{"gift.config", Configure},
                                      {"gift.useCode", UseCode},
                                      {"gift.claimReward", Always("{}")},
                                      {"gift.track", Always("{}")}});

}  // namespace

}  // namespace debug
