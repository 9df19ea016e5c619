#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Describe.h"
#include "framework/json/Json.h"

namespace app {

enum class ResourceType {
  None,
  Coins,
  CollectionPacks,
  X2Exp,
  PromoEvent,
  Dice,
  WOFUp,
  VipStatus,
  Plant,
  X2HourlyBonus,
  Item  // of the inventory
};
DESCRIBE_ENUM(ResourceType, None, Coins, CollectionPacks, X2Exp, PromoEvent, Dice, WOFUp, VipStatus, Plant,
              X2HourlyBonus, Item)

// What a reply gives the player all at once.
struct ResourcesBonus {
  int64_t money = 0;
  int64_t exp = 0;
  int64_t collectionPacks = 0;
  int64_t x2ExpTime = 0;  // seconds, as that of the coins of the hour
  int64_t x2HourlyBonus = 0;
  int64_t dice = 0;
  int64_t fwUpgrades = 0;  // of the wheel of fortune
  int64_t vipStatus = 0;   // how long it lasts
  int plants = 0;          // the type of the box
  std::string promoEventId;
  DESCRIBE(ResourcesBonus, (), money, exp, collectionPacks, (x2ExpTime, x2Exp), x2HourlyBonus, dice,
           fwUpgrades, (vipStatus, vipDuration), (plants, plant_box_type), (promoEventId, promoEvent))
};
using IResourcesBonus = const ResourcesBonus;

// One thing of a bonus, as windows show and fly it.
struct ResourcesBonusReward {
  ResourceType type = ResourceType::None;
  int64_t value = 0;  // how many, or for how many seconds
  int kind = 0;       // by how much a booster multiplies, where it isn't 2; which box of plants; which item

  static std::vector<ResourcesBonusReward> ParseReward(const framework::JsonObject& reward);
  static std::vector<ResourcesBonusReward> GetRewards(const ResourcesBonus& bonus);

  bool operator==(const ResourcesBonusReward&) const = default;
};

}  // namespace app
