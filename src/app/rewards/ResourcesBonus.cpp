#include "ResourcesBonus.h"

namespace app {

ResourcesBonus::ResourcesBonus(const framework::JsonObject& reward)
    : money(reward.GetInt64("money")),
      exp(reward.GetInt64("exp")),
      collectionPacks(reward.GetInt64("collectionPacks")),
      x2ExpTime(reward.GetInt64("x2Exp")),
      dice(reward.GetInt64("dice")),
      fwUpgrades(reward.GetInt64("fwUpgrades")),
      vipStatus(reward.GetInt64("vipDuration")),
      plants(reward.GetInt("plant_box_type")),
      promoEventId(reward.GetString("promoEvent")) {}

std::vector<ResourcesBonusReward> ResourcesBonusReward::ParseReward(const framework::JsonObject& reward) {
  return GetRewards(ResourcesBonus(reward));
}

std::vector<ResourcesBonusReward> ResourcesBonusReward::GetRewards(const ResourcesBonus& bonus) {
  std::vector<ResourcesBonusReward> rewards{
      {ResourceType::Coins, bonus.money},      {ResourceType::CollectionPacks, bonus.collectionPacks},
      {ResourceType::Dice, bonus.dice},        {ResourceType::X2Exp, bonus.x2ExpTime},
      {ResourceType::WOFUp, bonus.fwUpgrades}, {ResourceType::VipStatus, bonus.vipStatus}};
  std::erase_if(rewards, [](const ResourcesBonusReward& reward) { return reward.value <= 0; });
  return rewards;
}

}  // namespace app
