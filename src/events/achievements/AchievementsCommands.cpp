/*
 * Turns two player actions into server requests: reading the achievements and claiming one of
 * them. Both go through CommandReply::Ask, which is handed the reader for the typed result and
 * both callbacks, moved in rather than copied.
 */
#include "AchievementsCommands.h"

namespace events::achievements {

using namespace app;
using framework::JsonObject;

// The bonus is read by the same constructor as in the full configuration, so both replies must
// carry it under the same names.
ClaimAchievementResult::ClaimAchievementResult(const JsonObject& data) {
  const AchievementsHourlyBonusConfiguration bonus(data);
  level = bonus.level;
  current = bonus.currentHourlyBonus;
  next = bonus.nextHourlyBonus;
  starsCurrent = bonus.starsProgress;
  starsRequire = bonus.starsGoal;
}

void GetAchievementsConfigurationCommand::GetAchievementsConfiguration(OnSuccess onSuccess,
                                                                       CommandReply::OnError onError) {
  CommandReply::Ask(_serverConnection, "achievement.configuration", {},
                    CommandReply::Read<AchievementsConfigurationResult>, std::move(onSuccess),
                    std::move(onError));
}

void AchievementClaimCommand::ClaimAchievement(int id, OnSuccess onSuccess, CommandReply::OnError onError) {
  CommandReply::Ask(_serverConnection, Change("achievement.claim"), {{"id", id}},
                    CommandReply::Read<ClaimAchievementResult>, std::move(onSuccess), std::move(onError));
}

}  // namespace events::achievements
