/*
 * Registers the reward service and passes rewards on to its listeners. The initializer is used in
 * two steps: InquiryForDependencies stores the handler of the user services, and Initialize then
 * takes the instance from it, so the order can't be swapped.
 */
#include "UserRewardService.h"

#include "UserServices.h"
#include "framework/AppCoreFiller.h"

namespace app {

// Rewards may concern the timed features, so it starts after them.
class UserRewardInitializer : public framework::ISynchronousServiceInitializer {
 public:
  void InquiryForDependencies(const framework::IAppContext& context) override {
    context.AddDependency("featureManagers");
    _userServices = context.GetService<UserServices>(ServiceProvider::userServices.Name());
  }
  std::shared_ptr<engine::Object> Initialize() override {
    return std::make_shared<UserRewardService>(&_userServices->GetInstance());
  }

 private:
  framework::ServiceHandler<UserServices> _userServices;
};

// Initializing this variable is what adds the service; its value isn't read.
[[maybe_unused]] static const bool registered = framework::AppCoreFiller::Add([](framework::App& services) {
  services.AddServiceInitializer(ServiceProvider::userReward.Name(),
                                 std::make_unique<UserRewardInitializer>());
});

void UserRewardService::ReceiveReward(RewardType rewardType) {
  // Coins and Xp ask for the user data again before listeners hear of the reward; other types just
  // fire the event.
  if (rewardType == RewardType::Coins || rewardType == RewardType::Xp) _userServices->RequestUserData();
  OnReward.Fire(rewardType);
}

}  // namespace app
