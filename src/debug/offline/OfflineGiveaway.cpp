/*
 * Answers the giveaway commands with one fixed, already finished event that the player has won.
 * The configuration depends only on whether the current user has any experience yet; claiming the
 * reward changes nothing here.
 */
#include "WinCoinsTask.h"
#include "app/player/User.h"
#include "debug/OfflineServer.h"

namespace debug {

using framework::JsonArray;
using framework::JsonObject;

namespace {

// The raffle is over, and the player has won, though their tasks are half done. New players have none.
JsonObject Configure(const JsonObject&) {
  const auto* const user = app::User::UserData();
  // Without a user, or with no experience, the reply is an empty object, with neither config nor
  // showWindow.
  if (!user || user->exp == 0) return {};
  JsonArray tasks;
  // The second figure is half the first: id 1 gives 100,000,000 and 50,000,000, id 2 gives
  // 200,000,000 and 100,000,000.
  for (const int id : {1, 2}) tasks.Add(DescribeWinCoinsTask(id, 100'000'000 * id, 50'000'000 * id, true));
  const JsonObject reward{{"money", 1'000'000}, {"x2HourlyBonus", 3600}, {"x2Exp", 1800}};
  return {{"config", JsonObject{{"endInEvent", 0},
                                {"endInRaffle", 0},
                                {"endDateEvent", "2026-01-01T00:00:00Z"},
                                {"rewardMoney", 500'000'000},
                                {"winners", 500},
                                {"reward", reward},
                                {"isWin", true},
                                {"quests", tasks},
                                {"topWinners", JsonArray{"Matilda", "Oscar", "Ines"}}}},
          {"showWindow", true}};
}

const OfflineFeature feature("giveaway", {{"eventGiveaway.configuration", Configure},
                                          {"eventGiveaway.claimReward", Always("{}")}});

}  // namespace

}  // namespace debug
