#include "IRewardsUI.h"

#include "app/player/UserServices.h"
#include "engine/World.h"

namespace app {

static const engine::PerWorld<std::shared_ptr<IRewardsUI>> current;

IRewardsUI& IRewardsUI::Current() {
  if (!*current) *current = std::make_shared<IRewardsUI>();
  return **current;
}

void IRewardsUI::SetCurrent(std::shared_ptr<IRewardsUI> ui) { *current = std::move(ui); }

void IRewardsUI::Fly(const ResourcesBonusReward& reward, const engine::Vector3&,
                     std::function<void()> onLanded) {
  if (reward.type == ResourceType::Coins) ServiceProvider::userServices->IncreaseMoney(reward.value);
  engine::Fire(onLanded);
}

}  // namespace app
