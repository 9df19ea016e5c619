/*
 * Plays whole duels against a real Server through a TestClient: a match offers a duel, a start
 * pays its fee, and the result gives the prize and removes it. The fixture enters as a player with
 * 10000 coins and switches the event on for a day. Where a test needs a certain outcome, End
 * writes the scores and the end straight into the player's record, and where it needs time to
 * pass, it moves client.time. Asking for the configuration is no mere look: the server first lets
 * the opponent catch up with the clock.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "../Commands.h"
#include "../TestClient.h"

namespace backend {
namespace {

// A player who may duel others in the first slot.
struct DuelTest : testing::Test {
  Server server{{.seed = 1}};
  TestClient client{server.Url()};

  DuelTest() {
    client.Enter();
    server.Switch("set money 10000");
    server.Switch("set events.duel 86400");
    client.Ask("event121.config");
  }
  int64_t Money() { return client.Ask("user.profile")["money"].Integer(); }
  Json Duel() { return FirstIn(client.Ask("event121.config")); }
  static Json FirstIn(const Json& reply) {
    const Json::Array all = reply["config"]["tourneys"].Items();
    return all.empty() ? Json() : all.front();
  }
  // The id is that of the first duel in the reply, so this fits only while the player has no duel
  // in another slot.
  int64_t Match(const char* slot = "Starter") {
    return FirstIn(client.Ask("event121.match", Json::Object{{"slot", slot}}))["id"].Integer();
  }
  int64_t CodeOfStart(int64_t id, int64_t fee) {
    return client.CodeOf("event121.start", Json::Object{{"id", id}, {"fee", fee}});
  }
  int64_t Begin() {
    const int64_t id = Match();
    EXPECT_EQ(0, CodeOfStart(id, 5000));
    return id;
  }
  // So many seconds ago.
  void End(int64_t score, int64_t otherScore, Moment ago = 0) {
    server.Switch("set duels.Starter.score " + std::to_string(score));
    server.Switch("set duels.Starter.otherScore " + std::to_string(otherScore));
    // An end at this very second is enough, as a duel counts as over from "endsAt" on.
    server.Switch("set duels.Starter.endsAt " + std::to_string(ReadMoment(client.time) - ago));
  }
  int64_t CodeOfResult(int64_t id) { return client.CodeOf("event121.result", Json::Object{{"id", id}}); }
};

TEST_F(DuelTest, WhoWinsMoreGetsThePrizeOnce) {
  const struct {
    // The result still lets the opponent make up at least 180 / 5 = 36 spins, so the winning score
    // lies far above what those can bring. The money is 10000 - 5000, and 2 * 5000 more for a win.
    int64_t score, otherScore, money;
  } cases[] = {{300'000, 100, 15000}, {100, 300, 5000}, {200, 200, 5000}};
  for (const auto& test : cases) {
    SCOPED_TRACE(test.score);
    server.Switch("set money 10000");
    const int64_t id = Begin();
    EXPECT_EQ(5000, Money());
    EXPECT_EQ(180'000, Duel()["endInTourney"].Integer());
    EXPECT_EQ(WrongRequest, CodeOfResult(id));  // it goes on
    End(test.score, test.otherScore);
    EXPECT_EQ(0, CodeOfResult(id));
    // The duel is gone by now, so the server answers without paying again.
    EXPECT_EQ(0, CodeOfResult(id));  // the first answer was lost
    EXPECT_EQ(test.money, Money());
    EXPECT_TRUE(Duel().IsNull());
  }
}

TEST_F(DuelTest, BeginsOnlyForAnOfferedFeeThatThePlayerHas) {
  const int64_t id = Match();
  // The first three aren't offered; 20000 is, but the player has only 10000.
  for (const int64_t fee : {0, -1000, 1001, 20000}) EXPECT_EQ(WrongRequest, CodeOfStart(id, fee)) << fee;
  EXPECT_EQ(WrongRequest, CodeOfStart(id + 1, 1000));
  EXPECT_EQ(0, CodeOfStart(id, 1000));
  EXPECT_EQ(WrongRequest, CodeOfStart(id, 1000));  // paid once
  EXPECT_EQ(9000, Money());
}

TEST_F(DuelTest, SpinsInItsSlotCountAndMayHaveItsBets) {
  // The highest bet for a fee of 5000: 5000 / 200.
  constexpr int betOfDuel = 25;
  EXPECT_EQ(WrongRequest, client.CodeOf("slot.spin", client.SpinOf(betOfDuel)));
  // A loss leaves no free spins behind, which would keep the first spins of the duel from
  // counting. The bet of 1 becomes the player's own.
  server.Switch("next Starter lose");
  client.Spin(1);
  Begin();
  int64_t won = 0;
  for (int i = 0; i < 5; ++i) {
    const Json reply = client.Spin(betOfDuel);
    // Free spins won during the duel count as well, so the sum holds whatever is drawn.
    for (const Json& spin : reply["spins"].Items()) won += spin["reward"].Integer();
    const Json::Array news = reply["notifications"].Items();
    const auto isOfDuel = [](const Json& one) { return one["type"] == "event121"; };
    const auto found = std::ranges::find_if(news, isOfDuel);
    ASSERT_NE(found, news.end());
    EXPECT_EQ(won, FirstIn(*found)["user"]["moneyScore"].Integer());
  }
  const Json rules = client.Ask("slot.configuration", Json::Object{{"slot", "Starter"}});
  EXPECT_EQ(1, rules["configuration"]["lastBet"].Integer()) << "the player's own comes back";
}

TEST_F(DuelTest, WhereNoBetWasChosenTheFirstOneComesBack) {
  server.Switch("set slots.Starter.bet 5");  // a quest's
  server.Switch("next Starter lose");
  // No bet was chosen yet, so the duel keeps null as the player's own and puts that back after the
  // spin.
  Begin();
  client.Spin(25);
  const Json rules = client.Ask("slot.configuration", Json::Object{{"slot", "Starter"}});
  EXPECT_EQ(1, rules["configuration"]["lastBet"].Integer());
}

// An event lets the player in, and ends.
TEST_F(DuelTest, IsFoughtToItsEndInASlotThatCloses) {
  const auto open = [&] { return client.CodeOf("slot.configuration", Json::Object{{"slot", "Classic"}}); };
  const auto letIn = [&] {
    server.Switch("set events.openSlot 3600");
    client.Ask("eventOpenSlot.configuration");
    server.Switch("set running.openSlot.slotId Classic");
    EXPECT_EQ(0, open());
  };
  letIn();
  const int64_t id = Match("Classic");
  server.Switch("set events.openSlot 0");
  // An offer that isn't paid for doesn't keep the slot open, and the refusal comes before the fee
  // is taken.
  EXPECT_EQ(WrongRequest, CodeOfStart(id, 1000)) << "none begins any more";
  EXPECT_EQ(10000, Money());
  letIn();
  EXPECT_EQ(0, CodeOfStart(id, 1000));
  server.Switch("set events.openSlot 0");
  // Now the running duel itself lets the player in.
  EXPECT_EQ(0, open());
  server.Switch("set duels.Classic.endsAt " + std::to_string(ReadMoment(client.time)));
  EXPECT_EQ(0, CodeOfResult(id));
  // Taking the result removed the duel, and the way in with it.
  EXPECT_EQ(WrongRequest, open());
}

TEST_F(DuelTest, FreeSpinsThatWereWonBeforeDontCount) {
  server.Switch("next Starter free");
  client.Spin();
  Begin();
  int64_t score = -1;
  // The last free spin doesn't count either: the server clears "isPlayingOut" only after it. The
  // first paid spin ends the loop.
  while (score <= 0) {
    server.Switch("next Starter win");
    const bool isFree = client.Spin()["isFreeSpinResult"].Truth();
    score = Duel()["user"]["moneyScore"].Integer();
    EXPECT_EQ(score > 0, !isFree);
  }
}

// Whoever spins a hundred times at once, and then waits, wins no more often than others. Nor does somebody
// who is ahead after the first spin.
TEST_F(DuelTest, TheOtherOneSpinsAsOftenAsThePlayerAndDoesNotStop) {
  const std::string start = client.time;
  const auto otherScoreAt = [&](Moment second) {
    client.time = WriteMoment(ReadMoment(start) + second);
    return Duel()["opponent"]["moneyScore"].Integer();
  };
  const int64_t id = Begin();
  for (int i = 0; i < 100; ++i) client.Spin(5);
  // No time has passed, so the opponent has made just as many spins as the player has paid for.
  const int64_t otherScore = otherScoreAt(0);
  // About one in three of a hundred spins wins 2.5 bets on average, some 83 bets of 50; asking for
  // 40 leaves room for bad luck.
  EXPECT_GT(otherScore, 40 * 50);
  // Time alone allows at most 179 * 2 / 5 = 71 spins, fewer than were made already, so none is
  // added.
  EXPECT_EQ(otherScore, otherScoreAt(179));
  // The clock must reach the end before the result is asked for, and the comma keeps that order.
  EXPECT_EQ(0, (otherScoreAt(180), CodeOfResult(id)));

  client.time = start;
  Begin();
  client.Spin(25);
  // One spin in the first second would mean 180 at that pace, which is cut to 180 * 2 / 5 = 72.
  EXPECT_GT(otherScoreAt(180), 10 * 250);
}

// At a spin each three seconds.
TEST_F(DuelTest, ThreeMinutesCostLittleMoreThanThePrize) {
  // Enough for all three fees, 26000, as each duel is lost.
  server.Switch("set money 50000");
  for (const int64_t fee : {1000, 5000, 20000}) {
    const int64_t id = Match();
    ASSERT_EQ(0, CodeOfStart(id, fee));
    const int64_t highest = client.Ask("event121.config")["config"]["availableBets"].Integers().back();
    // 60 spins on 10 lines may cost twice the prize at most: for a fee of 1000 that is 60 * 5 * 10
    // = 3000 against 4000.
    EXPECT_LE(60 * highest * 10, 2 * 2 * fee);
    // A duel left active would block the next match in this slot.
    End(0, 1);
    CodeOfResult(id);
  }
}

TEST_F(DuelTest, EndsInTimeThoughTheClockIsSetBack) {
  const int64_t id = Begin();
  client.time = "2026-04-30T12:00:00Z";
  // The server cuts the time that is left to a duel's full length, instead of waiting for the old
  // end.
  EXPECT_EQ(180'000, Duel()["endInTourney"].Integer());
  client.time = "2026-04-30T12:03:00Z";
  EXPECT_EQ(0, CodeOfResult(id));
}

TEST_F(DuelTest, OutlivesItsEvent) {
  const int64_t id = Begin();
  server.Switch("set events.duel 0");
  EXPECT_EQ(id, Duel()["id"].Integer());
  EXPECT_EQ(WrongRequest, client.CodeOf("event121.match", Json::Object{{"slot", "Starter"}}));
  End(100'000, 1);
  EXPECT_EQ(0, CodeOfResult(id));
  EXPECT_EQ(15000, Money());
  EXPECT_TRUE(client.Ask("event121.config")["config"].IsNull());
}

TEST_F(DuelTest, APrizeThatNobodyTookAfterTheEventComesAsAGift) {
  Begin();
  // An hour is longer than the ten minutes for which the server keeps a finished duel after the
  // event.
  End(100'000, 1, hour);
  server.Switch("set events.duel 0");
  // This request is what turns the prize into a gift.
  EXPECT_TRUE(client.Ask("event121.config")["config"].IsNull());
  EXPECT_EQ(10000, client.Ask("adminBonus.configuration")["adminBonus"]["money"].Integer());
}

}  // namespace
}  // namespace backend
