#pragma once

#include <optional>

#include "ResourcesBonus.h"
#include "app/features/Countdown.h"

namespace app {

// The journey that a new level opens.
struct LevelUpJourneyData {
  int64_t EndIn() const {
    return originalEndIn < 0 ? -1 : endIn.WholeLeft();
  }  // seconds; -1 when it has no end

  std::string title;
  std::string description;
  std::string image;
  int originalEndIn = -1;
  Countdown endIn;
  std::string name;
  std::vector<ResourcesBonusReward> reward;
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(LevelUpJourneyData, (), title, description, image, (originalEndIn, endIn), name)
};
using ILevelUpJourneyData = const LevelUpJourneyData;

// What a new level brings.
struct LevelUpData {
  framework::JsonObject rawData;
  int level = 0;
  int64_t reward = 0;  // coins
  int collectionPacks = 0;
  int wofUpgrades = 0;  // of the wheel of fortune
  std::vector<int> availableBets;
  std::vector<std::string> newAvailableSlots;
  std::optional<LevelUpJourneyData> journeyData;
  void OnRead(const framework::JsonObject& reply) { rawData = reply; }
  DESCRIBE(LevelUpData, (), level, reward, collectionPacks, (wofUpgrades, rewardFW), availableBets,
           newAvailableSlots, (journeyData, eventQuest))
};
using ILevelUpData = const LevelUpData;

}  // namespace app
