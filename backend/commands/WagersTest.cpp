/*
 * Checks what players stake, win and are given in timed events: doubling a win by guessing a
 * colour, betting on football matches, gifts, and spins bought for the holiday event. Switches
 * start an event for some seconds and fix the next outcomes, so that exact sums can be expected.
 * Setting the client's time moves a test past a deadline. Refused commands are recognised by their
 * code, 411.
 */
#include <gtest/gtest.h>

#include "../TestClient.h"

namespace backend {
namespace {

struct WagersTest : testing::Test {
  Server server;
  TestClient client{server.Url()};

  WagersTest() { client.Enter(); }
  int64_t Money() { return client.Ask("user.profile")["money"].Integer(); }
  // What the next guess would be played for, which is 0 once a guess is lost.
  int64_t Stake() { return client.Ask("eventDouble.configurationWindow")["reward"].Integer(); }
  Json Guess(int color) { return client.Ask("eventDouble.choose", Json::Object{{"color", color}}); }
};

// Wherever the player leaves, the balance is what they have seen.
TEST_F(WagersTest, EachGuessIsBookedAtOnce) {
  server.Switch("set events.double 3600");
  client.Ask("eventDouble.configurationGeneral");
  server.Switch("next Starter win 5");
  const int64_t before = Money(), cost = 10;
  client.Spin();
  // The spin's cost has already left the balance, so it is added back to get the win alone.
  const int64_t won = Money() - before + cost;
  EXPECT_GT(won, 0);
  EXPECT_EQ(Stake(), won);

  server.Switch("set running.double.next 1");
  EXPECT_EQ(Guess(1)["choose"]["reward"], won * 2);
  EXPECT_EQ(Money(), before - cost + won * 2);
  server.Switch("set running.double.next 0");
  // The stake is now the doubled win, and losing takes all of it: the balance ends as if the spin
  // had won nothing.
  const Json lost = Guess(1);
  EXPECT_FALSE(lost["choose"]["win"].Truth());
  EXPECT_EQ(lost["choose"]["prevCards"].Integers().back(), 0);
  EXPECT_EQ(lost["user"]["money"], before - cost);
  EXPECT_EQ(client.CodeOf("eventDouble.choose", Json::Object{{"color", 1}}), 411) << "nothing is left";
  // A lost guess is taken from the balance, so a stake above the balance must be refused.
  server.Switch("set running.double.stake 1000000");
  EXPECT_EQ(client.CodeOf("eventDouble.choose", Json::Object{{"color", 1}}), 411) << "nobody has so much";
}

TEST_F(WagersTest, ASeriesOfFreeSpinsIsOneWin) {
  server.Switch("set events.double 3600");
  server.Switch("next Starter free win 5 lose win 5 lose");
  client.Spin();
  // Read after the spin that brings the free ones, which keeps its cost out of the sum. The four
  // that follow win, lose, win and lose, and the last loss must not clear the stake.
  const int64_t before = Money();
  for (int spin = 0; spin < 4; ++spin) client.Spin();
  EXPECT_GT(Stake(), 0);
  EXPECT_EQ(Stake(), Money() - before);
}

// The client adds it once the player has seen its end.
TEST_F(WagersTest, TheOfferDoesNotTellWhatABonusGameIsGoingToWin) {
  server.Switch("set events.double 3600");
  client.Ask("eventDouble.configurationGeneral");
  server.Switch(R"(next Starter win {"extra":{"x.bonusGame":{"reward":500}}})");
  const Json reply = client.Spin();
  const int64_t onReels = reply["spins"].Items()[0]["reward"].Integer();
  for (const Json& news : reply["notifications"].Items())
    if (news["type"] == "eventDoubleSpinReward") EXPECT_EQ(news["reward"], onReels);
  // The stake counts the bonus game's 500 at once, though the news names only the win on the
  // reels.
  EXPECT_EQ(Stake(), onReels + 500);
}

TEST_F(WagersTest, ABetIsPlayedOnceItsMatchIsOver) {
  server.Switch("set events.football 80000");
  const auto ask = [&] { return client.Ask("eventFootball.configuration"); };
  const Json match = ask()["matches"].Items()[0];
  const Json country = match["countries"].Items()[1]["name"];
  const Json::Object bet{{"id", match["id"]}, {"country", country}};
  EXPECT_EQ(
      client.CodeOf("eventFootball.makeBet", Json::Object{{"id", match["id"]}, {"country", "Atlantis"}}),
      411);
  // Making a bet only prepares it: until it is paid, the match shows none, and no result comes
  // later.
  EXPECT_EQ(client.Ask("eventFootball.makeBet", bet)["matches"].Items()[0]["yourBet"], "") << "not paid";

  client.time = "2026-05-01T15:00:00.0000000+02:00";
  EXPECT_EQ(client.CodeOf("eventFootball.makeBet", bet), 411) << "the match has begun";
  EXPECT_TRUE(ask()["result"].Items().empty());
  EXPECT_EQ(ask()["matches"].Items().size(), 3u);
}

TEST_F(WagersTest, NoMatchTakesBetsForLongerThanTheCupLasts) {
  server.Switch("set events.football 10000");
  const Json matches = client.Ask("eventFootball.configuration")["matches"];
  const int64_t twoHours = 7200;
  EXPECT_EQ(matches.Items()[0]["endIn"], twoHours);
  // The cup ends after 10000 seconds, which cuts the later matches short; the first closes before
  // that, at 7200.
  EXPECT_EQ(matches.Items()[1]["endIn"], 10000);
  EXPECT_EQ(matches.Items()[2]["endIn"], 10000);
}

TEST_F(WagersTest, AGiftBringsAllThatItHolds) {
  server.Switch(R"(set adminBonus {"money":500,"dice":2,"fwUpgrades":1,"x2Exp":60,"collectionPacks":1})");
  const int64_t before = Money();
  client.Ask("adminBonus.claim");
  EXPECT_EQ(client.CodeOf("adminBonus.claim"), 411);
  EXPECT_EQ(Money(), before + 500);
  EXPECT_EQ(client.Ask("x2Exp.configuration")["seconds"], 60);
  server.Switch("set level 8");
  // On this wheel the gift's fwUpgrades arrive as paid turns, not as upgrades to spend.
  EXPECT_EQ(client.Ask("fortuneWheel.configuration")["paidSpins"], 1);
  server.Switch("set events.holiday 3600");
  // Two dice from the gift and one from the event make 3. Asking twice shows that neither is added
  // again.
  for (int i = 0; i < 2; ++i)
    EXPECT_EQ(client.Ask("event.configuration")["configuration"]["map"]["dices"], 3)
        << "with the first of the event";
}

TEST_F(WagersTest, SpinsOnTheIceThatWereBoughtComeBackInCoins) {
  server.Switch("set events.holiday 3600");
  client.Ask("event.configuration");
  client.Buy("event_1");
  for (int spin = 0; spin < 3; ++spin)  // two that cost nothing, and one of the five
    EXPECT_EQ(client.CodeOf("event.spin", Json::Object{{"multiplier", 1}}), 0);
  client.time = "2026-05-01T13:00:00.0000000+02:00";
  // Called for its side effect: user.profile settles the event that has ended, which turns the 4
  // spins left of the five into a gift of 300 coins each.
  Money();
  EXPECT_EQ(client.Ask("adminBonus.configuration")["adminBonus"]["money"], 4 * 300);
}

}  // namespace
}  // namespace backend
