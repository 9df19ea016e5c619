/*
 * Follows one presenter through a configuration, a claim and a second configuration, with the test
 * giving each answer by hand. The steps share the presenter, so their order matters.
 */
#include <gtest/gtest.h>

#include "PromocodePresenter.h"
#include "app/connection/TestConnection.h"
#include "engine/TestWorld.h"

namespace commerce {
namespace {

TEST(PromocodePresenterTest, RewardsWaitUntilTheyAreClaimed) {
  engine::TestWorld world;
  app::TestConnection connection;
  PromocodePresenter codes(connection);
  codes.RequestConfig();
  connection.Answer(R"({"config": {"showStartWindow": true, "rewards": [
      {"type": "coins", "value": 5000}, {"type": "3", "value": 60}, {"type": "surprise", "value": 1}, null]}})");
  EXPECT_TRUE(codes.TakeWelcome());
  // Asking takes the welcome, so the second question gets false.
  EXPECT_FALSE(codes.TakeWelcome());
  // This refers into the state that the claim replaces, so it is read only before ClaimReward().
  const PromocodeRewards& rewards = codes.GetState()->rewards;
  ASSERT_EQ(rewards.size(), 2u) << "what this game doesn't know is left out";
  EXPECT_EQ(rewards[0].coins, 5000);
  EXPECT_EQ(rewards[1].multiplier, 3);
  EXPECT_EQ(rewards[1].seconds, 60);

  int claims = 0;
  codes.ClaimReward([&] { ++claims; }, nullptr);
  connection.Answer("{}");
  EXPECT_EQ(claims, 1);
  EXPECT_TRUE(codes.GetState()->rewards.empty()) << "nobody is offered them again";
  EXPECT_FALSE(codes.TakeWelcome());

  codes.RequestConfig();
  // Without "config" in the answer the state becomes null, which differs from the empty rewards
  // after a claim.
  connection.Answer("{}");
  EXPECT_FALSE(codes.HasState()) << "the server has no codes for this player";
}

}  // namespace
}  // namespace commerce
