#include "CollectReward.h"

#include <memory>

#include "app/player/UserServices.h"
#include "app/rewards/IRewardsUI.h"
#include "engine/World.h"

namespace ui {

using app::ResourceType;

// The last to land tells. Only then the display may learn of boosters and packs by a new profile: one that
// came earlier would bring the coins, too, and they would be there before they are.
void FlyRewards(const ResourcesAnimationManager::Start& from, const Rewards& rewards,
                std::function<void()> onLanded, std::function<void()> arrive) {
  const auto end = std::shared_ptr<void>(nullptr, [onLanded = std::move(onLanded)](void*) {
    engine::World& world = engine::World::Current();
    world.Guard([] { app::ServiceProvider::userServices->RequestUserData(); });
    world.Guard([&] { engine::Fire(onLanded); });
  });
  for (const app::ResourcesBonusReward& reward : rewards) {
    if (reward.value < 1) continue;
    const bool isExpected = reward.type == ResourceType::Coins && arrive;
    const auto land = [end, type = reward.type, arrive = isExpected ? arrive : nullptr] {
      engine::Fire(arrive);
      app::IRewardsUI::Current().Refresh(type);
    };
    if (reward.type == ResourceType::Coins && !isExpected)
      ResourcesAnimationManager::PlayMoneyAnimation(from, reward.value, land);
    else
      ResourcesAnimationManager::PlayAnimation(
          ResourcesAnimationManager::ResourceTypeToAnimResources(reward.type), from, land, reward.kind);
  }
}

void CollectReward(const ResourcesAnimationManager::Start& from, const Claim& claim,
                   std::function<void(bool isCollected)> onEnd) {
  const auto onError = [onEnd](const std::string& error) {
    app::IRewardsUI::ExplainFailure(error);
    engine::Fire(onEnd, false);
  };
  const auto onSuccess = [from, onEnd](const Rewards& rewards) {
    FlyRewards(from, rewards, [onEnd] { engine::Fire(onEnd, true); });
  };
  app::CommandReply::Succeeds([&] { claim(onSuccess, onError); }, onError);
}

}  // namespace ui
