/*
 * Flattens a bonus into a list of single rewards, in the fixed order in which GetRewards names
 * them; ParseReward only reads the JSON first. Experience, plants and the promo event don't get
 * into the list, and kind stays 0.
 */
#include "ResourcesBonus.h"

namespace app {

std::vector<ResourcesBonusReward> ResourcesBonusReward::ParseReward(const framework::JsonObject& reward) {
  return GetRewards(reward.ToObject<ResourcesBonus>());
}

std::vector<ResourcesBonusReward> ResourcesBonusReward::GetRewards(const ResourcesBonus& bonus) {
  std::vector<ResourcesBonusReward> rewards{{ResourceType::Coins, bonus.money},
                                            {ResourceType::CollectionPacks, bonus.collectionPacks},
                                            {ResourceType::Dice, bonus.dice},
                                            {ResourceType::X2Exp, bonus.x2ExpTime},
                                            {ResourceType::WOFUp, bonus.fwUpgrades},
                                            {ResourceType::VipStatus, bonus.vipStatus},
                                            {ResourceType::X2HourlyBonus, bonus.x2HourlyBonus}};
  // Money 500 and dice 3 with the rest at 0 leave two entries, Coins 500 and Dice 3. An empty
  // bonus gives an empty list.
  std::erase_if(rewards, [](const ResourcesBonusReward& reward) { return reward.value <= 0; });
  return rewards;
}

}  // namespace app
