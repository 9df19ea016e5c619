/*
 * Plays the scratch event through a client against a server of its own and compares the money with
 * what the client was shown. Switch sets the event, crystals, cards and chests directly where
 * playing up to them would take long. Ask returns just the "config" of an answer, so a refused
 * command shows as null, and the checks for refusals rest on that.
 */
#include <gtest/gtest.h>

#include "../TestClient.h"

namespace backend {
namespace {

struct ScratchCardTest : testing::Test {
  // The server comes first because the client needs its address when it is made. The fixed seed
  // makes the cards the same in each run.
  Server server{{.seed = 1}};
  TestClient client{server.Url()};

  ScratchCardTest() {
    client.Enter();
    server.Switch("set events.scratch 86400");
  }
  Json Ask(const std::string& command, Json::Object arguments = {}) {
    return client.Ask("eventScratch." + command, arguments)["config"];
  }
  Json Choose(const std::string& kind, int64_t position) { return Ask(kind, {{"position", position}}); }
  int64_t Money() { return client.Ask("user.profile")["money"].Integer(); }
  // One that the player has left in the middle: it will bring 360 coins and a chest.
  void SetCard() {
    // Of three places one is open, so Settle has to open both others, in whatever order they
    // stand: (100 + 20) * 3 = 360.
    server.Switch(
        R"(set running.scratch.card {"type":"silver","multiplier":[{"chosen":false,"reward":{"type":"scale","cnt":3}}],)"
        R"("map":[{"chosen":true,"reward":{"type":"coins","cnt":100}},{"chosen":false,"reward":{"type":"box","cnt":1}},)"
        R"({"chosen":false,"reward":{"type":"coins","cnt":20}}]})");
  }
};

// Adds up what the client was shown, independently of the server's own sum.
int64_t SumOf(const Json& places, std::string_view type) {
  int64_t sum = 0;
  for (const Json& place : places.Items())
    if (place["chosen"].Truth() && place["reward"]["type"].Text() == type)
      sum += place["reward"]["cnt"].Integer();
  return sum;
}

// The player sees only what they have chosen, gets just that, and never more than the card has promised.
TEST_F(ScratchCardTest, ThirtyCardsPayWhatTheyShow) {
  Ask("config");
  server.Switch("set crystals 100000");
  int64_t money = Money(), chests = 0;
  for (int64_t i = 0; i < 30 && !HasFailure(); ++i) {
    // The rest by three goes through the offered cards in turn, ten times each.
    const Json offer = Ask("config")["allMaps"].Items()[size_t(i % 3)];
    const int64_t crystals = Ask("config")["gems"].Integer();
    Json now = Ask("buy", {{"type", offer["type"]}});
    // The second purchase asks for another type, yet the crystals must have fallen by the first
    // price alone.
    EXPECT_EQ(Ask("buy", {{"type", "royal"}})["gems"], crystals - offer["price"].Integer())
        << "one at a time";
    EXPECT_TRUE(Choose("chooseMultiplier", 0).IsNull()) << "it isn't its turn";
    for (int64_t pick = 0; pick < 3; ++pick) {
      for (const Json& place : now["activeMap"]["map"].Items())
        EXPECT_EQ(place["reward"].IsNull(), !place["chosen"].Truth());
      // Steps of 5 among 12 places give three different ones: 0, 5 and 10 for the first card. The
      // place at i + 1 is never among them, so the fourth try below meets a covered one.
      now = Choose("chooseItem", (i + pick * 5) % 12);
      EXPECT_EQ(Choose("chooseItem", (i + pick * 5) % 12), now) << "the answer may have got lost";
    }
    EXPECT_TRUE(Choose("chooseItem", (i + 1) % 12).IsNull()) << "three are enough";
    EXPECT_TRUE(Ask("claimScratches").IsNull());
    EXPECT_EQ(now["activeMap"]["needMultiplier"], 1);
    const Json card = Choose("chooseMultiplier", i % 3)["activeMap"];
    EXPECT_TRUE(card["canClaim"].Truth());
    const int64_t coins = SumOf(card["map"], "coins") * SumOf(card["multiplier"], "scale");
    EXPECT_LE(coins, offer["maxCoins"].Integer());
    Ask("claimScratches");
    Ask("claimScratches");
    // The claim was sent twice, but the expected money grows by the coins once.
    EXPECT_EQ(Money(), money += coins);

    chests += SumOf(card["map"], "box");
    const Json box = Ask("claimBoxes")["box"];
    // The test keeps its own count of chests, including those left over after a box.
    if (chests >= box["need"].Integer()) {
      chests -= box["need"].Integer();
      money += box["reward"].Integer();
    }
    EXPECT_EQ(box["has"], chests);
    EXPECT_EQ(Money(), money);
  }
}

TEST_F(ScratchCardTest, WhatMakesNoSenseIsRefusedAndChangesNothing) {
  const Json before = Ask("config");
  EXPECT_TRUE(Choose("chooseItem", 0).IsNull()) << "there is no card";
  EXPECT_TRUE(Ask("buy", {{"type", "wooden"}}).IsNull());
  EXPECT_TRUE(Ask("buy", {{"type", "royal"}}).IsNull()) << "it costs more than the player has";
  Ask("buy", {{"type", "gold"}});
  // Positions end at 11, so 12 is the first beyond them.
  EXPECT_TRUE(Choose("chooseItem", 12).IsNull());
  EXPECT_TRUE(Choose("chooseItem", -1).IsNull());
  EXPECT_EQ(before["gems"], 10);
  // Only the gold card's 10 crystals are gone, so the refused purchases have cost nothing.
  EXPECT_EQ(Ask("config")["gems"], 0);
}

TEST_F(ScratchCardTest, WhatIsLeftWhenTheEventEndsIsPaid) {
  Ask("config");
  SetCard();
  // Six chests and the one on the card make a full box, which adds the 300 below.
  server.Switch("set running.scratch.chests 6");
  const int64_t money = Money();
  server.Switch("set events.scratch 0");
  EXPECT_EQ(Money(), money + 120 * 3 + 300);
  // Asking again shows that the event is settled once.
  EXPECT_EQ(Money(), money + 120 * 3 + 300);
}

// A payment may take longer than the event. Crystals wait for the next one.
TEST_F(ScratchCardTest, CrystalsThatArePaidLateAreThereNextTime) {
  Ask("config");
  server.Switch("set events.scratch 0");
  client.Buy("coins_1");
  server.Switch("set events.scratch 86400");
  // The first event gives 10, the pack 6 and the second event another 10.
  EXPECT_EQ(Ask("config")["gems"], 10 + 6 + 10);
}

}  // namespace
}  // namespace backend
