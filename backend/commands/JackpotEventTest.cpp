/*
 * Drives the jackpot event from outside: switches set level, money, jackpots and the wish for a
 * hit, then spins and claims show what the player gets. The fixture starts the event before it
 * replaces the event's slots, and Hit returns the news of one spin. Later tests move the client's
 * time past the end, where bets go back, late spins are still played and untaken rewards become
 * gifts.
 */
#include <gtest/gtest.h>

#include "../TestClient.h"

namespace backend {
namespace {

// A player on level 9 in the first slot, which has all three jackpots of an hour's event.
struct JackpotEventTest : testing::Test {
  Server server{{.seed = 2}};
  TestClient client{server.Url()};

  JackpotEventTest() {
    client.Enter();
    // The level comes before Configure, since the event keeps the highest bet of its beginning as
    // "topBet", from which all amounts are counted.
    for (const char* line : {"set level 9", "set money 1000000", "set events.jackpotEvent 3600", "ok"})
      server.Switch(line);
    Configure();
    // Begin gives all three tiers only to the highest slot that is open, so they are put into
    // Starter by hand. Growing since 0 makes the amounts large.
    server.Switch(R"(set running.jackpotEvent.slots {"Starter": {"minor": 0, "major": 0, "grand": 0}})");
  }
  Json Configure() { return client.Ask("eventJackpot.configuration"); }
  int64_t Money() { return client.Ask("user.profile")["money"].Integer(); }
  int64_t HighestBet() { return Configure()["config"]["availableBets"].Integers().back(); }
  // What the spin tells of the event.
  Json Hit(const std::string& tier, int64_t bet) {
    // The wish stays in the state until a spin wins, so one that was made with too low a bet is
    // still there afterwards.
    server.Switch("set running.jackpotEvent.hit " + tier);
    server.Switch("next Starter lose");
    const Json spin = client.Spin(bet);
    for (const Json& notification : spin["notifications"].Items())
      if (notification["type"] == "eventJackpot") return notification;
    return {};
  }
};

TEST_F(JackpotEventTest, PaysWhatWasWonOnce) {
  EXPECT_TRUE(Hit("major", 1).IsNull()) << "the bet is too low";
  const Json news = Hit("major", HighestBet());
  ASSERT_EQ(news["reward"].Items().size(), 1);
  const Json& reward = news["reward"].Items()[0];
  EXPECT_EQ(reward["type"], "major");
  const int64_t before = Money();
  const Json claim = Json::Object{{"id", reward["id"]}};
  // The second claim finds no reward of this id and pays nothing, but it is no error while the id
  // is above "jackpotGifts".
  for (int i = 0; i < 2; ++i) {
    EXPECT_EQ(client.CodeOf("eventJackpot.claimReward", claim), 0) << "an answer may have been lost";
    EXPECT_EQ(Money(), before + reward["amount"].Integer());
  }
}

TEST_F(JackpotEventTest, ABetThatIsStillMarkedWinsAfterANewLevel) {
  const auto openSlot = [this] {
    client.Ask("slot.configuration", Json::Object{{"slot", "Starter"}, {"initialRequest", true}});
  };
  openSlot();
  // The lower of the two highest bets on level 9. WinningBets starts from the level at which the
  // slot was opened, so this bet wins on level 30 until openSlot is called again.
  const int marked = Configure()["config"]["jackpotBets"].Integers().front();
  server.Switch("set level 30");
  Configure();  // as after a purchase
  EXPECT_FALSE(Hit("minor", marked).IsNull());
  openSlot();
  EXPECT_TRUE(Hit("minor", marked).IsNull());
}

TEST_F(JackpotEventTest, NobodyPaysForAHitWhoseClockWasSetBack) {
  // This moment lies in 2030, after the time of the test. The negative seconds count as 0, which
  // leaves the tier's first amount.
  server.Switch(R"(set running.jackpotEvent.slots {"Starter": {"minor": 1900000000}})");
  EXPECT_GT(Hit("minor", HighestBet())["reward"].Items().at(0)["amount"].Integer(), 0);
}

TEST_F(JackpotEventTest, AsksForNoBetThatThePlayerCantPay) {
  const auto offered = [this] { return Configure()["config"]["popUpBets"].Integers(); };
  const std::vector<int> bets = Configure()["config"]["availableBets"].Integers();
  EXPECT_EQ(offered(), (std::vector{bets[0], bets[1], *(bets.end() - 2), bets.back()}));
  server.Switch("next Starter lose");
  client.Spin(10);
  // The spin has set "hasPlayed", and with it "popUpBets" would be empty whatever the money.
  server.Switch("set running.jackpotEvent.hasPlayed false");
  // A bet is paid on ten lines: 9 coins allow 9 / 10 = 0, so nothing is offered, while 70 allow at
  // most 7 on a line. With 150 the own bet of 10 is the limit, not the 15 that could be paid.
  for (const int64_t money : {0, 9, 10, 70, 150}) {
    server.Switch("set money " + std::to_string(money));
    EXPECT_EQ(offered().empty(), money < 10);
    if (money >= 10) EXPECT_LE(offered().front() * 10, money);
  }
}

// They have raised it for the jackpots alone.
TEST_F(JackpotEventTest, ThePlayersOwnBetComesBackWhenItEnds) {
  const auto betToOpenWith = [this] {
    return client.Ask("slot.configuration", Json::Object{{"slot", "Starter"}})["configuration"]["lastBet"]
        .Integer();
  };
  // One for each of the three spins below, the last of which comes after the end.
  server.Switch("next Starter lose lose lose");
  client.Spin(5);
  client.Spin(HighestBet());
  EXPECT_EQ(betToOpenWith(), HighestBet()) << "while it runs";
  EXPECT_EQ(Configure()["config"]["ownBet"].Integer(), 5);
  const int64_t highest = HighestBet();
  // Ten seconds after the hour is over, so within the minute in which IsBetOfEvent still accepts a
  // spin on its way.
  client.time = "2026-05-01T13:00:10+02:00";
  EXPECT_EQ(Configure(), Json(Json::Object()));
  EXPECT_EQ(betToOpenWith(), 5);
  // This spin marks the high bet as chosen again, so Play has to take it back a second time.
  EXPECT_FALSE(client.Spin(highest).IsNull()) << "it was on its way";
  EXPECT_EQ(betToOpenWith(), 5);
}

TEST_F(JackpotEventTest, ASpinThatWasOnItsWayIsPlayedWhenItEnds) {
  const int64_t bet = HighestBet();
  server.Switch("set events.jackpotEvent 0");
  EXPECT_EQ(Configure(), Json(Json::Object()));
  server.Switch(R"(set running.jackpotEvent.slots {"Starter": {"minor": 0}})");
  EXPECT_FALSE(client.Spin(bet).IsNull());
  // Now the minute after the end is long over, and the level alone doesn't open this bet.
  client.time = "2030-01-01T00:00:00.0000000+00:00";
  EXPECT_TRUE(client.Spin(bet).IsNull());
}

TEST_F(JackpotEventTest, WhatWasNotTakenComesAsAGift) {
  const Json reward = Hit("minor", HighestBet())["reward"].Items().at(0);
  const int64_t coins = reward["amount"].Integer();
  EXPECT_GT(coins, 0);
  client.time = "2030-01-01T00:00:00.0000000+00:00";
  EXPECT_EQ(Configure(), Json(Json::Object()));
  // Asking for gifts turns the reward into one and notes its id in "jackpotGifts", which is why
  // the claim below is refused.
  EXPECT_EQ(client.Ask("adminBonus.configuration")["adminBonus"]["money"], coins);
  EXPECT_NE(client.CodeOf("eventJackpot.claimReward", Json::Object{{"id", reward["id"]}}), 0)
      << "a slot may still show it on another device";
}

// The phone may have been put away for days meanwhile.
TEST_F(JackpotEventTest, TheWindowOfAHitPaysAlsoWhenTheEventIsOver) {
  const Json reward = Hit("minor", HighestBet())["reward"].Items().at(0);
  client.time = "2030-01-01T00:00:00.0000000+00:00";
  EXPECT_EQ(Configure(), Json(Json::Object()));
  const int64_t before = Money();
  // Here the claim comes before anything asks for gifts, so it pays the reward itself and leaves
  // none to become a gift.
  client.Ask("eventJackpot.claimReward", Json::Object{{"id", reward["id"]}});
  EXPECT_EQ(Money(), before + reward["amount"].Integer());
  EXPECT_EQ(client.Ask("adminBonus.configuration"), Json(Json::Object()));
}

}  // namespace
}  // namespace backend
