/*
 * Plays the giveaway through a client's requests to a server, while switches fix the tasks, the
 * next spin and whether the player wins. The tests act first while tasks still count, then set a
 * later time and ask for the configuration again, which is null once nothing is left to show.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "../TestClient.h"

namespace backend {
namespace {

struct GiveawayTest : testing::Test {
  Server server;
  TestClient client{server.Url()};

  GiveawayTest() {
    client.Enter();
    server.Switch("set events.giveaway 4000");
  }
  Json Configuration() { return client.Ask("eventGiveaway.configuration")["config"]; }
  void DoTasks() {
    // Both goals are 1, so the one winning spin that CountNews plays next completes both tasks,
    // and a second spin has nothing to report.
    server.Switch(R"(set running.giveaway.tasks [{"id":1,"deed":0,"goal":1},{"id":2,"deed":7,"goal":1}])");
    server.Switch("next Starter win 5");
  }
  int64_t CountNews() {
    const Json spin = client.Spin();
    return std::ranges::count(spin["notifications"].Items(), "eventGiveaway",
                              [](const Json& news) -> const std::string& { return news["type"].Text(); });
  }
  void PassTo(const std::string& time) { client.time = "2026-05-01T" + time + ".0000000+02:00"; }
};

TEST_F(GiveawayTest, AWinWaitsAndIsPaidOnce) {
  EXPECT_EQ(Configuration()["endInEvent"], 3000);
  DoTasks();
  EXPECT_EQ(CountNews(), 1);
  EXPECT_EQ(CountNews(), 0) << "the tasks are done";
  server.Switch("set running.giveaway.wins true");
  const auto money = [&] { return client.Ask("user.profile")["money"].Integer(); };
  const int64_t before = money();
  client.Ask("eventGiveaway.claimReward");
  EXPECT_EQ(money(), before) << "before the raffle";
  EXPECT_FALSE(Configuration()["isWin"].Truth());

  PassTo("18:00:00");  // long after the end
  EXPECT_TRUE(Configuration()["isWin"].Truth());
  for (int i = 0; i < 2; ++i) client.Ask("eventGiveaway.claimReward");
  EXPECT_EQ(money(), before + 2'000);
  EXPECT_EQ(client.Ask("x2Exp.configuration")["seconds"], 1800);
  EXPECT_TRUE(Configuration().IsNull());
}

TEST_F(GiveawayTest, IsOverForWhoeverComesTooLate) {
  EXPECT_EQ(CountNews(), 1);
  // Counted from noon, this is 3060 seconds: past the 3000 of "endInEvent", though within the 4000
  // that the switch has set.
  PassTo("12:51:00");
  EXPECT_TRUE(Configuration().IsNull());
  EXPECT_EQ(CountNews(), 0);
  PassTo("18:00:00");
  EXPECT_TRUE(Configuration().IsNull());
}

}  // namespace
}  // namespace backend
