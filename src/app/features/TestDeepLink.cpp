/*
 * Two seconds after the start, and once the user is there, plays a link that ends in the promo.
 */
#include "TestDeepLink.h"

#include "app/player/User.h"
#include "app/rewards/DeepLinkReward.h"

namespace app {

REGISTER(TestDeepLink)

engine::Task<> TestDeepLink::Follow() {
  co_await engine::Seconds(2);
  co_await User::WaitForInitialization();
  DeepLinkReward::TestLink("velmoraslots://promo/" + promo);
}

}  // namespace app
