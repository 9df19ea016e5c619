/*
 * Plays the endless sale as a client does: cards taken in turn, free or paid, and payments that
 * come twice, out of turn or after the sale. The fixture gives each test its own server, with the
 * sale switched on after the client has entered. The tests then compare the sale's state with the
 * player's money.
 */
#include <gtest/gtest.h>

#include "../TestClient.h"

namespace backend {
namespace {

struct EndlessSaleTest : testing::Test {
  Server server{{.seed = 1}};
  TestClient client{server.Url()};

  EndlessSaleTest() {
    client.Enter();
    server.Switch("set events.endlessSale 86400");
  }
  Json Config() { return client.Ask("eventEndlessSale.config")["config"]; }
  Json Claim() { return client.Ask("eventEndlessSale.claimReward")["config"]; }
  int64_t Money() { return client.Ask("user.profile")["money"].Integer(); }
};

TEST_F(EndlessSaleTest, EachCardIsTakenOnceAndInItsTurn) {
  int64_t coins = Money(), gold = 0;
  size_t left = Config()["cards"].Items().size();
  ASSERT_GT(left, 4u);
  // The state comes from the claim's own reply after a free card and from a new request after a
  // paid one, so both must describe the same sale.
  for (Json state = Config(); left > 0; --left) {
    ASSERT_EQ(state["cards"].Items().size(), left);
    const Json card = state["cards"].Items().front();
    coins += card["reward"]["coins"].Integer();
    gold += card["reward"]["prizeGold"].Integer();
    if (card["free"].Truth()) {
      state = Claim();
    } else {
      EXPECT_TRUE(Claim().IsNull()) << "it isn't free";
      client.Buy(card["productId"].Text());
      state = Config();
    }
    EXPECT_EQ(Money(), coins);
    // Each full hundred of gold becomes a game and the rest stays: 60 and then 50 make one game
    // and leave 10.
    EXPECT_EQ(state["prizeGoldUser"], gold % 100);
    EXPECT_EQ(state["additionalGames"], gold / 100);
  }
  EXPECT_TRUE(Claim().IsNull());
}

// A payment may take longer than the sale, or be made twice.
TEST_F(EndlessSaleTest, WhatIsPaidLateGivesItsCoins) {
  const int64_t coins = Money();
  client.Buy("endless_1");
  // The early payment gives its coins but leaves the first card in place.
  EXPECT_EQ(Config()["cards"].Items().front()["free"], true) << "it wasn't that card's turn";
  server.Switch("set events.endlessSale 0");
  client.Buy("endless_1");
  EXPECT_EQ(Money(), coins + 2 * 60'000);
}

TEST_F(EndlessSaleTest, APaymentAfterTheSaleStillGivesItsGame) {
  client.Buy("endless_2");  // it is paid late, and has 60 gold
  EXPECT_EQ(Config()["additionalGames"], 0);
  server.Switch("set events.endlessSale 0");
  client.Buy("endless_3");  // has 100
  server.Switch("set events.endlessSale 86400");
  EXPECT_EQ(Config()["additionalGames"], 1);
  EXPECT_EQ(Config()["prizeGoldUser"], 0);
}

TEST_F(EndlessSaleTest, GoldThatIsConfirmedAfterTheSaleFillsTheJar) {
  Config();
  // With the 50 of the card this makes 110, enough for one game.
  server.Switch("set running.endlessSale.gold 60");
  client.time = "2026-05-02T12:00:01.0000000+02:00";
  client.Buy("endless_1");  // has 50
  server.Switch("set events.endlessSale 86400");
  EXPECT_EQ(Config()["additionalGames"], 1);
}

}  // namespace
}  // namespace backend
