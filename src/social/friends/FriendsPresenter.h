#pragma once

#include <vector>

#include "app/accounts/ISocialNetworkManager.h"
#include "app/features/Countdown.h"
#include "app/features/EventPresenter.h"

namespace social {

// So many friends who play are worth so many coins.
struct FriendsRewardStep {
  int friends = 0;
  int64_t reward = 0;
  DESCRIBE(FriendsRewardStep, (), friends, reward)
};

struct FriendsConfig {
  bool CanClaim() const { return reward > 0 && timeToReward.Left() < 1; }

  std::vector<FriendsRewardStep> rewards;
  int activeFriends = 0;                     // who play
  std::vector<std::string> inactiveFriends;  // who haven't for long; the network's ids
  int64_t reward = 0;                        // of the highest step that is reached
  app::Countdown timeToReward;
  app::Countdown timeToWakeUp;  // until the inactive ones may be called again
  std::string wakeUpMessage;
  DESCRIBE(FriendsConfig, (), rewards, activeFriends, inactiveFriends, reward, timeToReward, timeToWakeUp,
           wakeUpMessage)
};

// Knows which of the player's friends play, and what the player gets for them.
class FriendsPresenter : public app::EventPresenter<FriendsConfig> {
 public:
  explicit FriendsPresenter(engine::Ref<app::IServerConnection> connection);

  // Both tell the player what goes wrong. Either way the server is asked for the new state.
  void ClaimReward(std::function<void(int64_t coins)> onSuccess, OnFailure onError);  // the server has booked them
  void WakeUpFriends();

 protected:
  void GetConfigApi(OnConfig onSuccess, OnFailure onError) override;

 private:
  engine::Ref<app::IServerConnection> _connection;
  engine::Connection _newPlayer;  // has friends of their own
};

}  // namespace social

namespace app::ServiceProvider {
inline constexpr Service<social::FriendsPresenter> friendsPresenter{"friendsPresenter"};
}
