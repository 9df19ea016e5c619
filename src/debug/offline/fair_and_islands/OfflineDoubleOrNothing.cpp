/*
 * Answers the double or nothing event, in which a stake can be doubled by guessing a colour.
 * Nothing is kept between commands: the stake is a fixed sum, and guessing and collecting both
 * return the player's description, in one case beside the result and in the other alone.
 */
#include "debug/OfflineServer.h"
#include "debug/offline/DescribePlayer.h"
#include "engine/World.h"

namespace debug {

using framework::JsonArray;
using framework::JsonObject;

namespace {

// Every guess is right.
JsonObject Guess(const JsonObject& arguments) {
  // The guess comes back as the last of the previous cards: colour 1 ends the list with 1, another
  // colour with 0.
  const bool isRed = arguments.GetInt("color") == 1;
  return {{"choose", JsonObject{{"win", true},
                                {"isRed", isRed},
                                {"reward", 1'000'000},
                                {"prevCards", JsonArray{0, 1, 0, isRed ? 1 : 0}}}},
          {"user", DescribePlayer()}};
}
JsonObject Stake(const JsonObject&) {
  JsonArray cards;
  // Drawn again whenever the window asks, so the cards don't continue those of an earlier guess.
  for (int i = 0; i < 4; ++i) cards.Add(engine::World::Current().random.Range(0, 2));
  return {{"reward", 1'000'000}, {"prevCards", cards}};
}

const OfflineFeature feature("double_or_nothing",
                             {{"eventDouble.configurationGeneral",
                               Always(R"({"config": {"endIn": 60}, "showWindow": true})")},
                              {"eventDouble.configurationWindow", Stake},
                              {"eventDouble.choose", Guess},
                              {"eventDouble.collect", [](const JsonObject&) { return DescribePlayer(); }}});

}  // namespace

}  // namespace debug
