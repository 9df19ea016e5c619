/*
 * Plays the card pick through the client's commands and checks what a game pays, when it pays and
 * what a lost one costs. Deal lays a known row: card 1 has 100 coins, card 2 a booster, card 3 has
 * 30 coins and card 4 is the end. A successful pick deals a random row for the next level, so
 * tests call Deal again before a pick whose result matters. Gain gives the change in money since
 * its last call, so calling it also sets the mark for the next check.
 */
#include <gtest/gtest.h>

#include "../TestClient.h"

namespace backend {
namespace {

// A player in a game whose cards are known.
struct CardPickTest : testing::Test {
  Server server{{.seed = 1}};
  TestClient client{server.Url()};

  // Config is asked before Deal so that the event has begun and its own cards are there to be
  // replaced. The last Gain takes the starting money out of later checks.
  CardPickTest() {
    client.Enter();
    server.Switch("set events.cardPick 86400");
    Config();
    Deal();
    Gain();
  }
  // The last one ends the game.
  void Deal() {
    server.Switch(
        R"(set running.cardPick.cards [{"coins":100},{"booster":{"type":2,"duration":60}},{"coins":30},{"end":true}])");
  }
  Json Config() { return client.Ask("eventPrizeTime.config")["config"]; }
  Json Claim() { return client.Ask("eventPrizeTime.claimReward")["config"]; }
  Json Choose(int card) {
    return client.Ask("eventPrizeTime.chooseItem", Json::Object{{"id", card}})["config"];
  }
  int64_t Money() { return client.Ask("user.profile")["money"].Integer(); }
  // What the player has got since they were last asked about.
  int64_t Gain() {
    const int64_t before = std::exchange(_money, Money());
    return _money - before;
  }

 private:
  int64_t _money = 0;
};

TEST_F(CardPickTest, AGamePaysWhatItHasBroughtOnce) {
  const Json first = Choose(1);
  EXPECT_EQ(first["level"], 2);
  EXPECT_EQ(
      first["choiceResult"],
      Json::Parse(
          R"({"reward":{"coins":100},"couldBe":[{"booster":{"type":2,"duration":60}},{"coins":30},{"end":true}]})"));
  Deal();
  Choose(2);
  Deal();
  // The coins of levels 1 and 3 are merged into one entry, 100 + 30 = 130, and the booster keeps
  // its own. Nothing is paid before the claim.
  EXPECT_EQ(Choose(3)["rewards"], Json::Parse(R"([{"coins":130},{"booster":{"type":2,"duration":60}}])"));
  EXPECT_EQ(Gain(), 0);
  const Json after = Claim();
  EXPECT_EQ(after["level"], 1);
  EXPECT_EQ(after["timeToStart"], 1200);
  Claim();
  EXPECT_EQ(Gain(), 130);
  EXPECT_TRUE(Choose(1).IsNull()) << "the next free game isn't there yet";

  // A game that was given away is used up when it ends, not when it begins: the pick still shows
  // 1, the claim 0.
  server.Switch("set pickGames 1");
  EXPECT_EQ(Choose(1)["additionalGames"], 1);
  EXPECT_EQ(Claim()["additionalGames"], 0);
}

TEST_F(CardPickTest, WhoFindsTheEndGoesOnForMoney) {
  // A first pick brings 100 coins, without which the end would be swapped for another card.
  Choose(1);
  Deal();
  const Json lost = Choose(4);
  EXPECT_TRUE(lost["needPurchase"].Truth());
  EXPECT_EQ(lost["endRewardPosition"], 4);
  EXPECT_TRUE(Choose(1).IsNull());
  client.Buy("picks_continue");
  EXPECT_EQ(Gain(), 40'000);
  EXPECT_TRUE(Choose(4).IsNull()) << "it lies open";
  const Json next = Choose(1);
  // Four cards less the chosen one and the end that lies open leave two.
  EXPECT_EQ(next["choiceResult"]["couldBe"].Items().size(), 2u);
  EXPECT_EQ(next["level"], 3);
  EXPECT_EQ(next["endRewardPosition"], 0);

  Deal();
  Choose(4);
  Claim();
  EXPECT_EQ(Gain(), 0) << "whoever gives up loses everything";
  client.Buy("picks_continue");
  EXPECT_EQ(Config()["additionalGames"], 1) << "what is paid too late is another game";
}

TEST_F(CardPickTest, TheLastLevelPaysAtOnce) {
  server.Switch("set running.cardPick.level 15");
  const Json won = Choose(1);
  // The last level ends the game within the pick, so the reply already shows level 1 of a new game
  // beside the rewards just won. The claim after it finds no game and adds nothing.
  EXPECT_EQ(won["level"], 1);
  EXPECT_EQ(won["rewards"], Json::Parse(R"([{"coins":100}])"));
  Claim();
  EXPECT_EQ(Gain(), 100);
  EXPECT_TRUE(Config()["rewards"].Items().empty());
}

TEST_F(CardPickTest, WhoPaidToGoOnHasTheirRewardsThoughTheEventIsOver) {
  Choose(1);
  Deal();
  Choose(4);
  client.time = "2026-05-02T12:00:01.0000000+02:00";
  // A lost game isn't settled when the event ends, as it may still be paid for; the purchase then
  // gives its own 40'000 coins and the 100 of the game.
  EXPECT_EQ(Gain(), 0);
  client.Buy("picks_continue");
  EXPECT_EQ(Gain(), 40'000 + 100);
}

TEST_F(CardPickTest, TheFirstCardIsNeverTheEnd) {
  // The end at card 4 changes places with card 1, as (3 + 1) % 4 is 0, so this pick brings 100
  // coins. With those in hand the next end counts.
  EXPECT_FALSE(Choose(4)["needPurchase"].Truth());
  Deal();
  EXPECT_TRUE(Choose(4)["needPurchase"].Truth());
}

// The profile is what the player sees first.
TEST_F(CardPickTest, TheEndOfTheEventPaysWhatIsLeft) {
  Choose(1);
  client.time = "2026-05-02T12:00:01.0000000+02:00";
  EXPECT_EQ(Gain(), 100);
  EXPECT_TRUE(Config().IsNull());
  EXPECT_EQ(Gain(), 0);
  client.time = "2026-05-01T13:00:00.0000000+02:00";
  EXPECT_EQ(Config()["level"], 1) << "a clock that is set back doesn't pay it again";
  EXPECT_EQ(Gain(), 0);

  server.Switch("set events.cardPick 60");
  Config();
  Deal();
  Choose(1);
  server.Switch("set events.cardPick 60");
  EXPECT_EQ(Config()["level"], 1);
  EXPECT_EQ(Gain(), 100) << "also when another run begins";
}

// Whichever question comes first.
TEST_F(CardPickTest, BoostersOfAnEventThatIsOverAreThereAtOnce) {
  Choose(2);
  client.time = "2026-05-02T12:00:01.0000000+02:00";
  // Neither the profile nor the event was asked for before: the booster's own command settles
  // finished events first, so the 60 seconds are already in its answer.
  EXPECT_NE(client.Ask("x2Exp.configuration").Write().find("60"), std::string::npos);
}

}  // namespace
}  // namespace backend
