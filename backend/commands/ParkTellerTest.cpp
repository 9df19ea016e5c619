/*
 * Checks the park's fortunes and its calendar through a server and a client, with one new player
 * for each test. Switches put the server into the state a test needs, the client's commands act on
 * it, and the money in the profile shows what was paid.
 */
#include <gtest/gtest.h>

#include "../TestClient.h"
#include "../records/Clock.h"

namespace backend {
namespace {

struct ParkTellerTest : testing::Test {
  Server server{{.seed = 1, .project = Project::Duskwater}};
  TestClient client{server.Url()};

  ParkTellerTest() {
    client.CreateUser();
    client.StartSession();
  }
  int64_t Money() { return client.Ask("user.profile")["money"].Integer(); }
  static int Received(const Json& status) {
    int count = 0;
    for (const Json& prediction : status["predictions"].Items()) count += prediction["received"].Truth();
    return count;
  }
};

TEST_F(ParkTellerTest, ThreeFortunesInAPeriodEachForItsTokens) {
  const int64_t before = Money();
  EXPECT_FALSE(client.Ask("y_slots.zoltan.tell_a_fortune")["success"].Truth()) << "no tokens";
  server.Switch(R"(set park.tokens {"1":9,"2":9,"3":9})");
  for (int told = 1; told <= 3; ++told) {
    const Json reply = client.Ask("y_slots.zoltan.tell_a_fortune");
    EXPECT_TRUE(reply["success"].Truth());
    EXPECT_EQ(Received(reply["status"]), told);
  }
  // The loop checks no sums, so this is where the payments are seen: 570 coins for the three
  // together.
  EXPECT_EQ(Money(), before + 60 + 150 + 360);
  EXPECT_FALSE(client.Ask("y_slots.zoltan.tell_a_fortune")["success"].Truth()) << "she has told all";
  // Taken after the refusal, so that the comparison below sees just what the change of period
  // does.
  const Json tokens = client.Ask("y_slots.zoltan.status")["user_tokens"];

  // An end so long past makes the next request begin a new period.
  server.Switch("set park.fortunes.endAt 1");
  const Json next = client.Ask("y_slots.zoltan.status");
  EXPECT_EQ(Received(next), 0);
  EXPECT_GT(next["ttl"].Integer(), 0);
  EXPECT_EQ(next["user_tokens"], tokens) << "they are kept";
}

TEST_F(ParkTellerTest, ADayOfTheCalendarIsPaidOnce) {
  EXPECT_TRUE(client.Ask("calendar.config")["config"].IsNull()) << "it hasn't begun";
  server.Switch("set park.calendar.position 6");
  const int64_t before = Money();
  // Asking for the configuration is what pays, so a call of this can change the money; a second
  // one on the same day finds 0.
  const auto reward = [&] { return client.Ask("calendar.config")["config"]["reward"].Integer(); };
  EXPECT_EQ(reward(), 5'000);
  EXPECT_EQ(reward(), 0);
  EXPECT_EQ(client.Ask("booster.info")["availableBusters"].Integer(), 3);
  server.Switch("set park.calendar.endAt 1");
  EXPECT_EQ(reward(), 5'000) << "all further days are like the seventh";
  EXPECT_EQ(Money(), before + 10'000);
}

}  // namespace
}  // namespace backend
