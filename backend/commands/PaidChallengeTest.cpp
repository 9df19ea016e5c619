/*
 * Plays the paid challenge through a real server and client, and checks what the player's money
 * gains from claims, from the key and after the event's end. Expected sums are mostly read from
 * the configuration that the server sends, so they follow changes to the stair. The first tests
 * share a fixture that switches the event on; the last runs by the calendar and needs a server of
 * its own.
 */
#include <gtest/gtest.h>

#include "../TestClient.h"

namespace backend {
namespace {

struct PaidChallengeTest : testing::Test {
  Server server{{.seed = 1}};
  TestClient client{server.Url()};

  PaidChallengeTest() {
    client.Enter();
    server.Switch("set events.paidChallenge 86400");
    Config();
    // Sets the starting money aside, so that the first Gain() of a test measures only what the
    // test has brought.
    Gain();
  }
  Json Config() { return client.Ask("eventChallengePaid.configuration")["config"]; }
  Json Claim() { return client.Ask("eventChallengePaid.claimReward")["config"]; }
  void FinishTask() { server.Switch("set running.paidChallenge.task.progress 1000000"); }
  // What the player has got since they were last asked about.
  int64_t Gain() {
    const int64_t money = client.Ask("user.profile")["money"].Integer();
    // Each call moves the mark: after 1000, a balance of 1500 gives 500, and asking again gives 0.
    return money - std::exchange(_money, money);
  }
  // The coins of a step for everybody, or those in its niche.
  static int64_t CoinsOf(const Json& config, size_t step, size_t track) {
    return config["map"].Items().at(step)["reward"].Items().at(track)["money"].Integer();
  }

 private:
  int64_t _money = 0;
};

TEST_F(PaidChallengeTest, EachStepPaysOnceAndTheKeyPaysForThoseBehind) {
  Json now = Config();
  EXPECT_EQ(Claim(), now) << "nothing is done yet";
  int64_t gold = 0;
  for (size_t step = 0; step < 3; ++step) {
    FinishTask();
    now = Claim();
    Claim();  // the answer got lost
    // The second claim found the next task unfinished, so only one reward may have arrived.
    EXPECT_EQ(Gain(), CoinsOf(now, step, 0));
    EXPECT_EQ(now["map"].Items()[step + 1]["isActive"], true);
    gold += CoinsOf(now, step, 1);
  }
  client.Buy("challenge_key");
  constexpr int64_t onCard = 50'000;
  // By the present stair this is 50,000 + 10,000 + 15,000 + 20,000 = 95,000.
  EXPECT_EQ(Gain(), onCard + gold);
  EXPECT_EQ(Config()["isPaid"], true);
  const size_t count = now["map"].Items().size();
  for (size_t step = 3; step < count; ++step) {
    FinishTask();
    now = Claim();
    EXPECT_EQ(Gain(), CoinsOf(now, step, 0) + CoinsOf(now, step, 1));
  }
  EXPECT_EQ(now["isComplete"], true);
  // With all steps done the state stands one past the last, and the description holds it at the
  // last one.
  EXPECT_EQ(now["map"].Items().back()["isActive"], true);
  FinishTask();
  Claim();
  EXPECT_EQ(Gain(), 0);
}

TEST_F(PaidChallengeTest, TheEndTakesNothingFromThePlayer) {
  // Read before the switch, as the configuration is null once the event is over.
  const int64_t reward = CoinsOf(Config(), 0, 0);
  FinishTask();
  server.Switch("set events.paidChallenge 0");
  EXPECT_TRUE(Config().IsNull());
  EXPECT_TRUE(Claim().IsNull());
  EXPECT_EQ(Gain(), reward) << "for the step that was done";
  client.Buy("challenge_key");
  EXPECT_GT(Gain(), 50'000) << "in place of what the late key would have opened";
}

TEST_F(PaidChallengeTest, AKeyThatIsConfirmedAfterTheEndBringsAllTheGoldOfWhoHasClimbedTheStair) {
  int64_t gold = 0;
  for (size_t step = 0; !Config()["isComplete"].Truth(); ++step) {
    FinishTask();
    gold += CoinsOf(Claim(), step, 1);
  }
  client.time = "2026-05-02T12:00:01.0000000+02:00";
  Gain();
  client.Buy("challenge_key");
  // The whole stair holds 690,000 in gold, more than the 500,000 for a late key, so the gold
  // itself is due.
  EXPECT_EQ(Gain(), 50'000 + gold);
}

// The challenge runs on each of these days of the calendar.
TEST(PaidChallengeByCalendarTest, OneVisitWithAWrongClockTakesNothing) {
  Server server{{.seed = 1, .hasCalendar = true, .hasTesters = true}};
  TestClient client{server.Url()};
  client.Enter();
  server.Switch("set level 8");
  // Leaves the client's clock at the given time, so the purchase below happens today.
  const auto isPaidAt = [&](const char* time) {
    client.time = time;
    return client.Ask("eventChallengePaid.configuration")["config"]["isPaid"];
  };
  const char *today = "2026-05-01T12:00:00Z", *fiveYearsAhead = "2031-05-09T12:00:00Z";
  EXPECT_EQ(isPaidAt(fiveYearsAhead), false);
  EXPECT_EQ(isPaidAt(today), false) << "nobody waits for five years";
  client.Buy("challenge_key");
  EXPECT_EQ(isPaidAt("2025-05-02T12:00:00Z"), false);
  EXPECT_EQ(isPaidAt(today), true);
  EXPECT_EQ(isPaidAt("2026-05-15T12:00:00Z"), false) << "it begins anew";
  EXPECT_EQ(isPaidAt(today), true);
}

}  // namespace
}  // namespace backend
