/*
 * Tests the cashback event against a server of its own, through the client's own requests.
 * Purchases put stamps and money on a card, a full card can be claimed, and the end of the event
 * pays out an unfinished one.
 */
#include <gtest/gtest.h>

#include "../TestClient.h"

namespace backend {
namespace {

struct CashbackTest : testing::Test {
  Server server{{.seed = 1}};
  TestClient client{server.Url()};

  CashbackTest() {
    client.Enter();
    server.Switch("set events.cashback 864000");
  }
  Json Card() { return client.Ask("cashBack.config")["config"]; }
  Json Claim() { return client.Ask("cashBack.claimMoney")["config"]; }
  int64_t Money() { return client.Ask("user.profile")["money"].Integer(); }
};

// Even who buys on while a full card waits.
TEST_F(CashbackTest, EachPurchaseIsPaidBackOnce) {
  for (int i = 1; i <= 3; ++i) {
    client.Buy("coins_1");
    EXPECT_EQ(Card()["stamps"], i);
    EXPECT_EQ(Card()["money"], i * 10'000);
    EXPECT_FALSE(Card()["canCollect"].Truth());
  }
  const int64_t before = Money();
  EXPECT_TRUE(Claim().IsNull()) << "the card isn't full";
  // The card is full at eight stamps: the three from before and the first five of these. The sixth
  // purchase goes onto the next card, so its 16'000 stays out of this sum.
  for (int i = 0; i < 6; ++i) client.Buy("harvest_1");
  EXPECT_EQ(Card()["money"], 30'000 + 5 * 16'000);
  EXPECT_TRUE(Card()["canCollect"].Truth());
  EXPECT_EQ(Claim()["money"], 16'000) << "on the next card";
  EXPECT_EQ(Money(), before + 6 * 160'000 + 30'000 + 5 * 16'000);
  EXPECT_TRUE(Claim().IsNull());
  EXPECT_EQ(Money(), before + 6 * 160'000 + 30'000 + 5 * 16'000);
}

TEST_F(CashbackTest, TheEndPaysWhatIsOnTheCard) {
  client.Buy("coins_1");
  client.Buy("promo_level");
  EXPECT_EQ(Card()["stamps"], 1) << "offers bring none";
  server.Switch("set events.cashback 0");
  EXPECT_TRUE(Card()["canCollect"].Truth());
  client.Buy("coins_1");
  EXPECT_EQ(Card()["money"], 20'000) << "paid before the end, and confirmed after it";
  const int64_t before = Money();
  // No card comes back, so the payment shows only in the player's money.
  EXPECT_TRUE(Claim().IsNull()) << "the event is over";
  EXPECT_EQ(Money(), before + 20'000);
}

}  // namespace
}  // namespace backend
