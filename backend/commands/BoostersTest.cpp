/*
 * Checks that a waiting booster does nothing until it is claimed, and that claiming it twice
 * starts it once.
 */
#include <gtest/gtest.h>

#include "../TestClient.h"

namespace backend {
namespace {

TEST(BoostersTest, WaitUntilTheyAreStartedOnce) {
  Server server;
  TestClient client(server.Url());
  client.Enter();
  const auto experienceOfASpin = [&] {
    const int64_t before = client.Ask("user.profile")["exp"].Integer();
    server.Switch("next Starter lose");
    client.Spin();
    return client.Ask("user.profile")["exp"].Integer() - before;
  };
  const auto waiting = [&] { return client.Ask("x3Exp.configuration")["seconds"].Integer(); };

  server.Switch("set waitingBoosters.x3 600");
  EXPECT_EQ(waiting(), 600);
  EXPECT_EQ(client.Ask("x2Exp.configuration"), Json(Json::Object()));
  // Measured while the booster still waits, since the claim starts it at once.
  const int64_t usual = experienceOfASpin();

  for (int i = 0; i < 2; ++i) {  // as if the first answer was lost
    const Json profile = client.Ask("x3Exp.claim");
    EXPECT_EQ(profile["xExp"].Items().at(0)["remaining"], 600);
    EXPECT_EQ(waiting(), 0);
  }
  // Without this, a spin that gives no experience would pass the next check as 0 == 3 * 0.
  EXPECT_GT(usual, 0);
  EXPECT_EQ(experienceOfASpin(), 3 * usual);
}

}  // namespace
}  // namespace backend
