/*
 * Completes a journey once its plain fields are read: starts the countdown and parses the reward.
 */
#include "LevelUpData.h"

namespace app {

using framework::JsonObject;

void LevelUpJourneyData::OnRead(const JsonObject& reply) {
  endIn = originalEndIn;
  if (const JsonObject items = reply.GetObject("reward")) reward = ResourcesBonusReward::ParseReward(items);
}

}  // namespace app
