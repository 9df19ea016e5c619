/*
 * Plays the server for bets on football matches. Teams are shuffled once per world and then paired
 * by the match's number, so they stay the same from one request to the next, while rewards and the
 * backed team are drawn anew each time. Nothing that the player does is stored.
 */
#include <algorithm>

#include "DescribePlayer.h"
#include "app/features/Countdown.h"
#include "debug/OfflineServer.h"
#include "engine/World.h"

namespace debug {

using framework::JsonArray;
using framework::JsonObject;

namespace {

const std::vector<std::string> countries{"France",  "Italy",       "Ireland", "Belgium", "Nigeria", "Peru",
                                         "Germany", "Netherlands", "Poland",  "Austria", "Hungary", "Japan"};

struct Football {
  app::Countdown endIn = 30;
  // The namespace is needed, as the member hides the list of the same name. A copy is shuffled,
  // and the list itself stays in order.
  std::vector<std::string> countries = debug::countries;
  Football() { std::ranges::shuffle(countries, engine::World::Current().random); }
};
const engine::PerWorld<Football> football;

// Of each match by its number.
JsonArray Teams(int match) {
  const auto& names = football->countries;
  // Match 0 has names 0 and 1, a score of 1 to 9 and bets of 20 and 80; match 4 has names 8 and 9,
  // 9 to 1, and 60 and 40. Twelve names are enough for six matches, but from match 5 on the second
  // score would fall below zero.
  const int share = 20 + 10 * match, score = 2 * match + 1;
  return {JsonObject{{"name", names[size_t(match) * 2]}, {"score", score}, {"bet", share}},
          JsonObject{{"name", names[size_t(match) * 2 + 1]}, {"score", 10 - score}, {"bet", 100 - share}}};
}

// One match for each state that it can have, and two that are over: one won, one lost. Bets are never
// answered.
JsonObject Configure(const JsonObject&) {
  engine::Random& random = engine::World::Current().random;
  JsonArray matches, results;
  int match = 0;
  for (const char* const status : {"new", "bet", "buy"}) {
    // Twice the number is the match's first team, and the draw may move it on to the second: match
    // 1 has names 2 and 3. The new match draws too, but its bet is left empty.
    const size_t backed = size_t(match) * 2 + size_t(random.Range(0, 2));
    // Ids start at 1 while the names are counted from match 0. All matches share one countdown,
    // which is held at 0 after its end instead of going below.
    matches.Add(JsonObject{{"id", match + 1},
                           {"countries", Teams(match)},
                           {"yourBet", match == 0 ? "" : football->countries[backed]},
                           {"status", status},
                           {"productId", "bet_" + std::to_string(match + 1)},
                           {"endIn", std::max<int64_t>(football->endIn.WholeLeft(), 0)},
                           {"rewardUsual", random.Range(200'000, 500'000)},
                           {"rewardWin", random.Range(2'000'000, 2'500'000)},
                           {"isDeferred", 0}});
    ++match;
  }
  // The number runs on from the matches above, so the results get ids 4 and 5 and teams that don't
  // appear there.
  for (const bool isWin : {true, false}) {
    results.Add(JsonObject{{"id", match + 1},
                           {"countries", Teams(match)},
                           {"isWin", isWin},
                           {"rewardWin", 2'500'000},
                           {"rewardUsual", 500'000}});
    ++match;
  }
  return {{"matches", matches}, {"result", results}, {"showWindow", false}};
}

// A wait so long that a bet or a purchase stays without an answer while the game runs.
constexpr double never = 1e9;
// Claiming a result returns the player's profile as it stands, so the reward isn't added to it.
const OfflineFeature feature("football", {{"eventFootball.configuration", Configure},
                                          {"eventFootball.makeBet", Always("{}"), never},
                                          {"eventFootball.startBuy", Always("{}"), never},
                                          {"eventFootball.claimResult",
                                           [](const JsonObject&) { return DescribePlayer(); }}});

}  // namespace

}  // namespace debug
