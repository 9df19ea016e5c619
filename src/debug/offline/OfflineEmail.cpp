/*
 * Plays the server for the player's email address. The state is kept per world, and setting an
 * address or collecting the reward answers with the whole of it, just as the configuration does.
 */
#include "debug/OfflineServer.h"
#include "engine/World.h"

namespace debug {

using framework::JsonObject;

namespace {

// Any address is taken but "q".
struct Email {
  std::string address;
  bool isSubscribed = true, isConfirmed = true, hasReward = false;
};
const engine::PerWorld<Email> email;

JsonObject Describe(const std::string& error = "") {
  // An error travels beside the state, so a refused address is answered with the one that was
  // there before.
  JsonObject config{{"email", email->address},
                    {"is_subscribed", email->isSubscribed},
                    {"is_confirmed", email->isConfirmed},
                    {"was_unsubscribed", false},
                    {"error", error}};
  if (email->hasReward)
    config.SetObject("reward", {{"money", 12'345}, {"exp", JsonObject{{"seconds", 480}, {"type", "x8"}}}});
  return {{"config", config}};
}

JsonObject SetAddress(const JsonObject& arguments) {
  const std::string address = arguments.GetString("email");
  // Returns before anything is changed.
  if (address == "q") return Describe("wrong mail");
  email->address = address;
  email->isSubscribed = true;
  // Even the same address sent again has to be confirmed anew. No command here confirms it, so it
  // stays unconfirmed for as long as this world lasts.
  email->isConfirmed = false;
  return Describe();
}
JsonObject CollectReward(const JsonObject&) {
  email->hasReward = false;
  return Describe();
}

const OfflineFeature feature("email", {{"email.config", [](const JsonObject&) { return Describe(); }},
                                       {"email.set", SetAddress},
                                       {"email.reward", CollectReward},
                                       {"email.send", Always("{}")}});

}  // namespace

}  // namespace debug
