/*
 * Answers the sale event's two commands from a count of boxes, gold and games kept per world.
 * Claim changes the count and then lets Configure describe it, so a claim is answered in the same
 * form as the first request and already shows the new state.
 */
#include <stdexcept>

#include "debug/OfflineServer.h"
#include "engine/World.h"

namespace debug {

using framework::JsonArray;
using framework::JsonObject;

namespace {

// A hundred boxes for nothing. Each brings gold, which makes games of the card pick.
constexpr int goldOfBox = 60, goldForGame = 100;

struct Sale {
  int boxes = 100, gold = 0, games = 0;
};
const engine::PerWorld<Sale> sale;

JsonObject Configure(const JsonObject&) {
  const JsonObject reward{{"booster", JsonObject{{"duration", 180}, {"xp", 3}}}, {"prizeGold", goldOfBox}};
  JsonArray cards;
  for (int i = 0; i < sale->boxes; ++i) cards.Add(JsonObject{{"free", true}, {"reward", reward}});
  const JsonObject config{{"endIn", 1234},
                          {"eventName", "Classic"},
                          {"cards", cards},
                          {"prizeGoldGoal", goldForGame},
                          {"prizeGoldUser", sale->gold},
                          {"additionalGames", sale->games}};
  return {{"config", config}, {"showWindow", true}};
}

JsonObject Claim(const JsonObject& arguments) {
  Sale& state = *sale;
  if (state.boxes == 0) throw std::runtime_error("The belt is empty");
  --state.boxes;
  state.gold += goldOfBox;
  // One box brings less gold than a game costs, so a single subtraction is enough and gold stays
  // below 100 between claims: the first box leaves 60, the second makes 120, which becomes one
  // game and 20 gold.
  if (state.gold >= goldForGame) {
    state.gold -= goldForGame;
    ++state.games;
  }
  return Configure(arguments);
}

const OfflineFeature feature("sale", {{"eventEndlessSale.config", Configure},
                                      {"eventEndlessSale.claimReward", Claim}});

}  // namespace

}  // namespace debug
