#include "LevelUpData.h"

#include "framework/log/Log.h"
#include "framework/values/Errors.h"

namespace app {

using framework::JsonObject;

LevelUpJourneyData::LevelUpJourneyData(const JsonObject& data)
    : title(data.GetString("title")),
      description(data.GetString("description")),
      image(data.GetString("image")),
      originalEndIn(data.GetInt("endIn", -1)),
      endIn(originalEndIn),
      name(data.GetString("name")) {
  if (const JsonObject items = data.GetObject("reward")) reward = ResourcesBonusReward::ParseReward(items);
}

static JsonObject Require(const JsonObject& data) {
  if (!data) throw framework::ArgumentNullError("data");
  return data;
}

LevelUpData::LevelUpData(const JsonObject& data)
    : rawData(Require(data)),
      level(data.GetInt("level")),
      reward(data.GetInt64("reward")),
      collectionPacks(data.GetInt("collectionPacks")),
      wofUpgrades(data.GetInt("rewardFW")),
      availableBets(data.GetIntArray("availableBets")),
      newAvailableSlots(data.GetStringArray("newAvailableSlots")) {
  if (const JsonObject journey = data.GetObject("eventQuest")) journeyData.emplace(journey);
  framework::Log::Trace("LevelUP data parsed.");
}

}  // namespace app
