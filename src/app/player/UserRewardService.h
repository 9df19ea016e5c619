#pragma once

#include "app/services/ServiceProvider.h"
#include "engine/Describe.h"
#include "engine/Event.h"

namespace app {

// Reacts to rewards that the server has booked by itself.
class UserRewardService : public engine::Object {
 public:
  enum class RewardType { Unknown, Coins, CollectionPack, Xp, Plant };

  explicit UserRewardService(engine::Ref<UserServices> userServices)
      : _userServices(std::move(userServices)) {}
  void ReceiveReward(RewardType rewardType);

  engine::Event<RewardType> OnReward;  // for the features whose state has changed with it

 private:
  engine::Ref<UserServices> _userServices;
};
DESCRIBE_ENUM(UserRewardService::RewardType, Unknown, Coins, CollectionPack, Xp, Plant)

namespace ServiceProvider {
inline constexpr Service<UserRewardService> userReward{"userReward"};
}

}  // namespace app
