#include "UserRewardService.h"

#include "ServiceInitializer.h"
#include "UserServices.h"

namespace app {

static const ServiceInitializer userRewardInitializer(ServiceProvider::userReward,
                                                      Needs(ServiceProvider::userServices),
                                                      [](const engine::Ref<UserServices>& services) {
                                                        return std::make_shared<UserRewardService>(services);
                                                      });

void UserRewardService::ReceiveReward(RewardType rewardType) {
  if (rewardType == RewardType::Coins || rewardType == RewardType::Xp) _userServices->RequestUserData();
  OnReward.Fire(rewardType);
}

}  // namespace app
