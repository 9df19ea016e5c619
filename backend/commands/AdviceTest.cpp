/*
 * Checks which notifications and offers the server adds by itself, when it repeats them and what
 * silences them. Most tests switch a flag on, fix the result of the next spin and look for one
 * type of notification in the reply through SpinBrings, while Wait moves the client's clock on by
 * whole days. The order of the checks matters: a notification that has come is not due again at
 * once, so the cases that must stay silent are tried before the one that brings it.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "../TestClient.h"
#include "../records/Clock.h"

namespace backend {
namespace {

// What the server says of its own accord: testers hear it only once they ask for it.
struct AdviceTest : testing::Test {
  Server server;
  TestClient client{server.Url()};

  AdviceTest() {
    client.Enter();
    server.Switch("set money 10000000");
  }
  // The result is set right before the spin because it holds for the next one only; the reply may
  // carry other notifications as well, so one match is enough.
  bool SpinBrings(const std::string& type, const std::string& result = "lose") {
    server.Switch("next Starter " + result);
    const Json reply = client.Spin();
    return std::ranges::any_of(reply["notifications"].Items(),
                               [&](const Json& news) { return news["type"] == type; });
  }
  void Wait(int days) { client.time = WriteMoment(ReadMoment(client.time) + days * 86'400); }
};

TEST_F(AdviceTest, ALargeWinAsksForARatingOnceAMonthUntilItIsAnswered) {
  const auto asks = [&] { return SpinBrings("rateUs", "win 12"); };
  server.Switch("set level 10");
  EXPECT_FALSE(asks());
  server.Switch("set rating.asks true");
  // A losing spin doesn't ask, and doesn't use up the question either: the large win after it
  // still brings it.
  EXPECT_FALSE(SpinBrings("rateUs"));
  EXPECT_TRUE(asks());
  client.Ask("support.rateUs", Json::Object{{"action", "close"}});
  EXPECT_FALSE(asks());
  Wait(31);
  EXPECT_TRUE(asks());
  // Closing the window only puts the question off for a month, while this answer ends it, as the
  // second wait of 31 days shows.
  client.Ask("support.rateUs", Json::Object{{"action", "rate"}});
  Wait(31);
  EXPECT_FALSE(asks());
}

TEST_F(AdviceTest, WhoWinsNothingIsOfferedLettersOnceAMonth) {
  const auto offers = [&] { return SpinBrings("emailWindow"); };
  server.Switch("set level 10");
  EXPECT_FALSE(offers());
  server.Switch("set email.asks true");
  EXPECT_FALSE(SpinBrings("emailWindow", "win 12"));
  EXPECT_TRUE(offers());
  // The offer was neither answered nor closed, yet having been shown is enough to hold it back for
  // the month.
  EXPECT_FALSE(offers());
  Wait(31);
  EXPECT_TRUE(offers());
  client.Ask("email.set", Json::Object{{"email", "nina@example.org"}});
  Wait(31);
  EXPECT_FALSE(offers());
}

TEST_F(AdviceTest, WhoGivesNoAddressIsOfferedMoreForItInTheNextVisit) {
  const auto isOfferedMore = [&] { return !client.Ask("email.config")["config"]["promo"].IsNull(); };
  server.Switch("set level 10");
  server.Switch("set email.asks true");
  server.Switch("set rating.asks true");
  EXPECT_FALSE(isOfferedMore());
  EXPECT_TRUE(SpinBrings("emailWindow"));
  // Having been offered letters isn't enough within the same visit; the promotion appears once a
  // new session starts.
  EXPECT_FALSE(isOfferedMore());
  client.StartSession();
  EXPECT_TRUE(isOfferedMore());
  EXPECT_FALSE(SpinBrings("rateUs", "win 12"));  // the offer comes with such a win
  Wait(2);
  EXPECT_TRUE(SpinBrings("rateUs", "win 12"));
}

TEST_F(AdviceTest, WhoWinsABonusGameIsNotAskedForAnAddress) {
  server.Switch("set level 10");
  server.Switch("set email.asks true");
  // With the same settings a plain losing spin does bring the window, so it is the bonus game that
  // holds it back.
  EXPECT_FALSE(SpinBrings("emailWindow", "choice"));
}

TEST_F(AdviceTest, AHigherBetIsToldOnceAndOnlyToWhoCanPayIt) {
  server.Switch("set raiseBet.tells true");
  server.Switch("set level 5");
  EXPECT_FALSE(SpinBrings("maxBetUp"));
  server.Switch("set level 7");
  // At level 7 the news is due, but 1000 coins are too few. It isn't lost by that: once the money
  // is there it comes, and then not again.
  server.Switch("set money 1000");
  EXPECT_FALSE(SpinBrings("maxBetUp"));
  server.Switch("set money 10000000");
  EXPECT_TRUE(SpinBrings("maxBetUp"));
  EXPECT_FALSE(SpinBrings("maxBetUp"));
}

TEST_F(AdviceTest, WaitsForTheEndOfADuel) {
  server.Switch("set level 10");
  const struct {
    std::string request, news, result;
  } cases[] = {{R"(rating {"asks":true})", "rateUs", "win 12"},
               {R"(email {"asks":true})", "emailWindow", "lose"},
               {R"(raiseBet {"tells":true,"level":5})", "maxBetUp", "lose"}};
  for (const auto& test : cases) {
    SCOPED_TRACE(test.news);
    server.Switch("set " + test.request);
    // The duel's end lies far in the future, so it is still running at the spin. The same spin
    // after the duel is gone must bring the news, which shows that it was put off and not dropped.
    server.Switch(R"(set duels.Starter {"isActive":true,"endsAt":9999999999})");
    EXPECT_FALSE(SpinBrings(test.news, test.result));
    server.Switch("set duels {}");
    EXPECT_TRUE(SpinBrings(test.news, test.result));
  }
}

TEST_F(AdviceTest, TheCommunityHasNewsEachWeek) {
  const auto hasNews = [&] { return !client.Ask("communityNews.get")["news"].IsNull(); };
  EXPECT_FALSE(hasNews());
  server.Switch("set communityNews.comes true");
  EXPECT_TRUE(hasNews());
  client.Ask("communityNews.track");
  EXPECT_FALSE(hasNews());
  Wait(7);
  EXPECT_TRUE(hasNews());
}

}  // namespace
}  // namespace backend
