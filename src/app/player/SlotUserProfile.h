#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "app/accounts/SocialNetworkArgs.h"
#include "framework/json/Json.h"
#include "framework/values/DateTime.h"

namespace app {

// The player as the server describes them, in a reply of its own and in many others. The newest profile
// counts; between two profiles only the coins change.
struct SlotUserProfile {
  enum class BoosterTypes {
    x2 = 2,
    x3 = 3,
    x4 = 4,
    x5 = 5,
    x8 = 8
  };  // by how much more experience they give

  void IncreaseMoney(int64_t value) { money += value; }
  void DecreaseMoney(int64_t value) { money -= value; }
  void TakeBoostersOf(const SlotUserProfile& newer) { _boosterEnds = newer._boosterEnds; }
  // When the booster ends, by the device's clock (FrameTime::utc); nothing when none runs.
  std::optional<double> WhenExpBonusExpired(int multiplier) const;

  int64_t id = 0;
  std::string uid;
  int64_t exp = 0;
  int64_t level = 0;
  int64_t money = 0;
  int64_t keysSilver = 0;
  int64_t keysGold = 0;
  float donate = 0;  // what the player has paid
  int64_t currentLevelExp = 0;
  int64_t nextLevelExp = 0;
  int64_t nextLevelReward = 0;
  int64_t nextLevelMaxBet = 0;
  int nextLevelCollectionPacks = 0;
  int nextLevelWofUpgrades = 0;
  std::string token;
  framework::DateTime lastActivityAt;
  std::string lastPlayedSlot;  // empty before the first spin
  std::vector<std::string> flagsForABTesting;
  bool isTester = false;
  SocialNetworkArgs socialNetworkArgs;
  std::string appsflyerId;
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(SlotUserProfile, (), id, uid, exp, level, money, keysSilver, keysGold, donate, currentLevelExp,
           nextLevelExp, nextLevelReward, nextLevelMaxBet, nextLevelCollectionPacks,
           (nextLevelWofUpgrades, nextLevelRewardFW), token, (lastPlayedSlot, lastSlot), flagsForABTesting,
           isTester, (appsflyerId, appsflyer_id))

 private:
  void ReadBooster(const framework::JsonObject& booster);

  std::map<int, std::optional<double>> _boosterEnds;  // by multiplier
};
DESCRIBE_ENUM(SlotUserProfile::BoosterTypes, x2, x3, x4, x5, x8)
using ISlotUserProfile = SlotUserProfile;

}  // namespace app
