/*
 * Plays the server for a game of picking cards, with its state kept per world. Choosing a card
 * changes the level, the rewards or the ending card, collecting starts over, and each answer is
 * then built from the whole state by the same function. Chance decides just the first rewards; the
 * course of the game is fixed.
 */
#include "app/features/Countdown.h"
#include "debug/OfflineServer.h"
#include "engine/World.h"

namespace debug {

using app::Countdown;
using framework::JsonArray;
using framework::JsonObject;

namespace {

constexpr int levels = 15;
constexpr double betweenGames = 1200;

JsonObject Coins(int64_t coins) { return {{"coins", coins}}; }
JsonObject End() { return {{"end", true}}; }

// By turns a card leads on, so that the player may take what they have, or ends the game. They go on after it
// without paying.
struct CardPick {
  CardPick() {
    // Fills the list with one reward of each kind, so that all can be seen at once. Type 0 stands
    // for coins: a part of 0.25 gives 250,000 of them, or a booster with a duration of 25.
    for (const int type : {2, 4, 3, 0, 5}) {
      const float part = engine::World::Current().random.Unit();
      rewards.Add(type == 0
                      ? Coins(int64_t(part * 1'000'000))
                      : JsonObject{{"booster", JsonObject{{"type", type}, {"duration", int(part * 100)}}}});
    }
  }

  // An endPosition of 0 means that no card has ended this level, so the ids of cards have to start
  // above it.
  int level = 1, endPosition = 0;
  JsonArray rewards;
  Countdown endIn = 12'345, timeToStart = betweenGames;
};
const engine::PerWorld<CardPick> cardPick;

JsonObject Reply(JsonObject more = {}) {
  const CardPick& state = *cardPick;
  // Once the time is over each command gets an empty answer, even though a choice or a collection
  // has already changed the state.
  if (state.endIn.WholeLeft() < 1) return {};
  JsonObject config{{"endIn", state.endIn.WholeLeft()},
                    {"timeToStart", state.timeToStart.WholeLeft()},
                    {"eventName", "Classic"},
                    {"levelCount", levels},
                    {"level", state.level},
                    {"goldenLevels", JsonArray{5, 10, 15}},
                    {"continueProductId", "picks_continue"},
                    {"rewards", state.rewards},
                    {"endRewardPosition", state.endPosition},
                    {"needPurchase", false},
                    {"timeBetweenTries", betweenGames},
                    {"additionalGames", 1}};
  // Added last, so a field of the same name would replace the one above.
  for (const auto& [key, value] : more) config.Set(key, value);
  return {{"config", config}, {"showWindow", false}};
}

JsonObject Choose(const JsonObject& arguments) {
  CardPick& state = *cardPick;
  // Level 1 leads on with 1000 coins. At level 2 the first card ends the game and the level stays;
  // the next card finds endPosition set, pays 2000 and leads to level 3, where it begins again.
  const bool isEnd = state.level > 1 && state.endPosition == 0;
  const int64_t coins = 1000 * state.level;
  JsonArray couldBe{Coins(2 * coins), Coins(3 * coins)};
  // The other cards show what was missed: the end if this card paid, the coins if it ended the
  // game. After an ending card has been turned up, no second one is offered.
  if (state.endPosition == 0) couldBe.Add(isEnd ? Coins(coins) : End());
  if (isEnd) {
    state.endPosition = arguments.GetInt("id");
  } else {
    state.rewards.Add(Coins(coins));
    state.endPosition = 0;
    // Levels run from 1 to 15: 14 % 15 + 1 gives 15, and 15 % 15 + 1 gives 1. The coins above were
    // counted from the level before this step.
    state.level = state.level % levels + 1;
  }
  return Reply(
      {{"choiceResult", JsonObject{{"reward", isEnd ? End() : Coins(coins)}, {"couldBe", couldBe}}}});
}

// Empties the rewards, also those drawn at the start, and restarts the wait for the next game. The
// event's own end isn't moved.
JsonObject Collect(const JsonObject&) {
  CardPick& state = *cardPick;
  state.level = 1;
  state.endPosition = 0;
  state.rewards = {};
  state.timeToStart = betweenGames;
  return Reply();
}

const OfflineFeature feature("card_pick",
                             {{"eventPrizeTime.config", [](const JsonObject&) { return Reply(); }},
                              {"eventPrizeTime.chooseItem", Choose},
                              {"eventPrizeTime.claimReward", Collect}});

}  // namespace

}  // namespace debug
