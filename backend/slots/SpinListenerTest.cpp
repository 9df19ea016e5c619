/*
 * Checks that listeners hear of spins and of picks in bonus games, and that the coins they hear of
 * match what happens to the player's money. The listener registered here writes its counts into
 * the reply as a notification, and Heard finds them there again. It waits for testListener in the
 * player's record, so that a test has to switch it on before it plays.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "../Deeds.h"
#include "../TestClient.h"

namespace backend {
namespace {

// Tells of all that it hears, once it is switched on.
const SpinListener listener([](SpinOutcome& outcome) {
  if (outcome.call.player.record["testListener"].IsNull()) return;
  // The cost is taken off the coins, so that their sum over several replies equals the change in
  // the player's money.
  outcome.notifications.push_back(Json::Object{{"type", "heard"},
                                               {"isPick", outcome.isPick},
                                               {"spins", CountOf(Deed::Spin, outcome)},
                                               {"coins", CountOf(Deed::WinCoins, outcome) - outcome.cost},
                                               {"won", CountOf(Deed::WinCoinsInBonusGame, outcome)},
                                               {"freeSpins", CountOf(Deed::GetFreeSpins, outcome)}});
});

Json Heard(const Json& reply) {
  for (const Json& news : reply["notifications"].Items())
    if (news["type"] == "heard") return news;
  return {};
}

TEST(SpinListenerTest, PicksInABonusGameAreToldToo) {
  Server server;
  TestClient client(server.Url());
  client.Enter();
  server.Switch("set testListener on");
  server.Switch("next Starter choice");
  Json news = Heard(client.Spin());
  EXPECT_EQ(news["spins"].Integer(), 1);
  // Asked after the spin, whose cost and reward are thus already in the balance.
  const int64_t money = client.Ask("user.profile")["money"].Integer();
  int64_t won = 0;
  // Ends with the first pick that tells of winnings, and by then the balance must have grown by
  // exactly that sum. The limit of ten keeps the test from running on if none ever does.
  for (int pick = 0; won == 0 && pick < 10; ++pick) {
    news = Heard(client.Pick(0));
    EXPECT_TRUE(news["isPick"].Truth());
    EXPECT_EQ(news["spins"].Integer(), 0);
    won = news["won"].Integer();
  }
  EXPECT_GT(won, 0);
  EXPECT_EQ(client.Ask("user.profile")["money"].Integer(), money + won);
}

// Whether a bonus game comes whole with the spin or the player answers step by step, and through the free
// spins that it may bring.
TEST(SpinListenerTest, AllThatABonusGameBringsIsToldOnce) {
  Server server({.seed = 1});
  TestClient client(server.Url());
  client.Enter();
  // Raises the player's level, as the slots visited below open by level.
  server.Switch("set exp 100000000");
  server.Switch("set testListener on");
  std::vector<std::pair<std::string, std::string>> games{{"Cabaret", R"(win {"with":"cabaret.fan"})"}};
  for (const Json& slot : client.Ask("slot.slots")["slots"].Items())
    if (slot["name"] != "BookOfRa") games.emplace_back(slot["name"].Text(), "choice");
  games.insert(games.end(), {{"Muerte", R"(choice {"with":"freeSpins"})"}, {"Indiana", "free"}});
  const auto money = [&] { return client.Ask("user.profile")["money"].Integer(); };
  for (const auto& [slot, result] : games) {
    SCOPED_TRACE(slot + " " + result);
    const Json::Object visit{{"slot", slot}};
    client.slotToken = client.Ask("slot.configuration", visit)["token"].Text();
    const auto freeSpinsLeft = [&] {
      return client.Ask("slot.configuration", visit)["state"]["freeSpinsLeft"].Integer();
    };
    server.Switch("next " + slot + " " + result);
    const int64_t before = money();
    int64_t told = 0, freeSpins = 0;
    // The first pass plays the paid spin, and each further one a free spin, until the series is
    // used up.
    do {
      const Json spin = client.Ask("slot.spin", client.SpinOf(1, slot));
      int64_t series = Heard(spin)["freeSpins"].Integer();
      told += Heard(spin)["coins"].Integer();
      for (const auto& [choice, offer] : spin["choices"].Members()) {
        const bool hasSides = slot == "FireAndIce";
        Json::Object answer = client.SpinOf(1, slot).Members();
        answer.insert({{"key", hasSides ? "left" : choice}, {"value", 0}});
        // Repeats the same answer until the reply is null, which carries a game of several steps
        // to its end. The choice "risk" is left alone: it is tested first, so no request goes out
        // for it.
        for (Json reply; choice != "risk" && !(reply = client.Ask("slot.choose", answer)).IsNull();) {
          told += Heard(reply)["coins"].Integer();
          series += Heard(reply)["freeSpins"].Integer();
        }
      }
      const int64_t left = freeSpinsLeft();
      // A free spin uses up one of those left, so after 8 one expects 7. If more are left, new
      // ones were won, and the listener must have told of exactly one win; otherwise of none.
      // Before the paid spin there are 0, and the maximum keeps the expected rest from going
      // negative.
      EXPECT_EQ(series, left > std::max<int64_t>(0, freeSpins - 1));
      freeSpins = left;
    } while (freeSpins > 0);
    EXPECT_EQ(money(), before + told);
  }
}

}  // namespace
}  // namespace backend
