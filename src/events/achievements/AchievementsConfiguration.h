#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "framework/json/Json.h"

namespace events::achievements {

// A goal in one slot machine. Each of its levels is worth a star.
struct AchievementData {
  bool IsReady() const { return isFinished && !isClaimed; }
  bool IsDone() const { return isFinished && isClaimed; }
  int Stars() const { return IsDone() ? level : level - 1; }
  double Part() const;           // that is done of this level, up to 1
  std::string SlotName() const;  // as players read it
  std::string Picture() const { return "cups/" + icon; }

  int id = 0;
  std::string slot;
  int level = 0;  // on which the player is
  int64_t objectiveCount = 0;
  int64_t rewardInCoins = 0;
  int64_t rewardInHourlyBonus = 0;
  int64_t progress = 0;
  bool isFinished = false;
  bool isClaimed = false;
  std::string title;
  std::vector<std::string> description;  // by line
  std::string icon;
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(AchievementData, (), id, slot, level, objectiveCount, rewardInCoins, rewardInHourlyBonus, progress,
           isFinished, isClaimed, title, icon)
};

// Collected stars raise the coins of the hour.
struct AchievementsHourlyBonusConfiguration {
  explicit AchievementsHourlyBonusConfiguration(const framework::JsonObject& data);

  int level = 0;
  int64_t currentHourlyBonus = 0;
  int64_t nextHourlyBonus = 0;
  int starsProgress = 0;
  int starsGoal = 0;
};
using IAchievementsHourlyBonusConfiguration = const AchievementsHourlyBonusConfiguration;

// All achievements of the player, by slot in the order in which the server names them.
class AchievementsConfigurationResult {
 public:
  explicit AchievementsConfigurationResult(const framework::JsonObject& data);

  std::vector<std::string> GetSlotsWithAchievements() const;
  int GetAllAchievementsCount() const { return int(_achievements.size()); }
  // Those of all slots for an empty text; none for an unknown slot.
  std::vector<AchievementData> GetAchievementsForSlot(const std::string& slotId) const;
  std::optional<AchievementData> GetAchievementById(int id) const;

  // Rewards that wait for the player.
  int GetAchievementsCountToClaim() const { return _unclaimed; }
  int GetAchievementsCountToClaimInSlot(const std::string& slotId) const;
  bool HasReadyAchievement() const;
  bool HasReadyAchievementInSlot(const std::string& slotId) const;

  // Stars: of what is done to the end, of one slot (an unknown one is an error), and all.
  int GetReadyAchievementsCount() const;
  int GetReadyAchievementsCountForSlot(const std::string& slotId) const;
  int GetAllAchievementsProgress() const;

  const AchievementsHourlyBonusConfiguration hourlyBonus;
  const int levelDisplay;  // from which players see achievements in the lobby

 private:
  void Add(AchievementData achievement);

  std::vector<AchievementData> _achievements;  // those of one slot stand together
  const int _unclaimed;
};
using IAchievementsConfiguration = const AchievementsConfigurationResult;

}  // namespace events::achievements
