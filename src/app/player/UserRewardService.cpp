/*
 * Passes the server's rewards on to the features, and asks for a new profile when coins or
 * experience are among them.
 */
#include "UserRewardService.h"

#include "UserServices.h"
#include "app/features/FeatureManagersContainer.h"
#include "app/services/ServiceInitializer.h"
#include "engine/World.h"

namespace app {

using engine::Ref;

// Rewards may concern the timed features, so it starts after them.
static const ServiceInitializer userRewardInitializer(
    ServiceProvider::userReward,
    Needs(ServiceProvider::featureManagersContainer, ServiceProvider::userServices),
    [](const Ref<FeatureManagersContainer>&, const Ref<UserServices>& userServices) {
      return std::make_shared<UserRewardService>(userServices);
    });

void UserRewardService::ReceiveReward(RewardType rewardType) {
  // This only sends the question: subscribers to the event below may still see the old profile.
  if (rewardType == RewardType::Coins || rewardType == RewardType::Xp) _userServices->RequestUserData();
  engine::World::Current().Raise(OnReward, rewardType);
}

}  // namespace app
