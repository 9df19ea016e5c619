#include <gtest/gtest.h>

#include "../Deeds.h"
#include "../TestClient.h"

namespace backend {
namespace {

// Tells of all that it hears, once it is switched on.
const SpinListener listener([](SpinOutcome& outcome) {
  if (outcome.call.player.record["testListener"].IsNull()) return;
  outcome.notifications.push_back(Json::Object{{"type", "heard"},
                                               {"isPick", outcome.isPick},
                                               {"spins", CountOf(Deed::Spin, outcome)},
                                               {"won", CountOf(Deed::WinCoinsInBonusGame, outcome)}});
});

Json Heard(const Json& reply) {
  for (const Json& news : reply["notifications"].Items())
    if (news["type"] == "heard") return news;
  return {};
}

TEST(SpinListenerTest, PicksInABonusGameAreToldToo) {
  Server server;
  TestClient client(server.Url());
  client.Enter();
  server.Switch("set testListener on");
  server.Switch("next Starter choice");
  Json news = Heard(client.Spin());
  EXPECT_EQ(news["spins"].Integer(), 1);
  const int64_t money = client.Ask("user.profile")["money"].Integer();
  int64_t won = 0;
  for (int pick = 0; won == 0 && pick < 10; ++pick) {
    news = Heard(client.Pick(0));
    EXPECT_TRUE(news["isPick"].Truth());
    EXPECT_EQ(news["spins"].Integer(), 0);
    won = news["won"].Integer();
  }
  EXPECT_GT(won, 0);
  EXPECT_EQ(client.Ask("user.profile")["money"].Integer(), money + won);
}

}  // namespace
}  // namespace backend
