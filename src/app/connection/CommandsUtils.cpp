/*
 * Supplies the list of commands that can change the player's balance, for callers that have to
 * drop something they remember once one of these is sent.
 */
#include "CommandsUtils.h"

namespace app {

// Adds to what the set already holds, and a name that is there already stays single, so a second
// call changes nothing. A set compares whole names: "slot.spin" doesn't stand for "x_slots.spin",
// and each needs its own entry. A new command that moves coins has to be added here as well.
void CommandsUtils::AddUserBalanceChangeCommands(std::set<std::string>& clearOnCommands) {
  clearOnCommands.insert({"ad.claimReward",
                          "slot.spin",
                          "x_slots.spin",
                          "y_slots.spin",
                          "achievement.claim",
                          "adminBonus.claim",
                          "eventChallenge.claimReward",
                          "collection.claim",
                          "purchase.confirm",
                          "deepLink.track",
                          "eventDouble.collect",
                          "friends.claimReward",
                          "eventGatcha.claimReward",
                          "user.profile",
                          "eventGiveaway.claimReward",
                          "event.spin",
                          "event.rollDie",
                          "eventQuest.claimReward",
                          "mission.claim",
                          "event121.start",
                          "event121.result",
                          "eventPlant.getCoins",
                          "loginBonus.get",
                          "hourlyBonus.claim",
                          "questXp.window",
                          "vip.bonusClaim",
                          "fortuneWheel.spin",
                          "x_slots.fortuneWheel.spin",
                          "x_slots.dailyMission.claim"});
}

}  // namespace app
