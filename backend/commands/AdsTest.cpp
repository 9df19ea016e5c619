/*
 * Plays a client against a running server to check how ad views are counted, limited and paid.
 * Begin opens a view and gives its id; End moves the client's clock on and reports the outcome, so
 * a test decides how long a view lasted. Watched and Money ask the server anew, and server.Switch
 * puts counters and level where a case needs them. The steps of a test share one player, so
 * earlier views and claims still weigh on later checks.
 */
#include <gtest/gtest.h>

#include "../TestClient.h"
#include "../records/Clock.h"

namespace backend {
namespace {

struct AdsTest : testing::Test {
  Server server;
  TestClient client{server.Url()};

  AdsTest() { client.Enter(); }
  // Gives the id of the view.
  Json Begin(const std::string& source) {
    return client.Ask("ad.track", Json::Object{{"start", 1}, {"source", source}})["id"];
  }
  void End(const Json& id, bool isWatched = true, int seconds = 5) {
    // The clock moves before the report is sent, so the view ends that many seconds after the
    // client's last moment.
    client.time = WriteMoment(ReadMoment(client.time) + seconds);
    client.Ask("ad.track", Json::Object{{"complete", int(isWatched)}, {"id", id}});
  }
  int64_t Watched() { return client.Ask("ad.config")["config"]["unusedShow"].Integer(); }
  int64_t Money() { return client.Ask("user.profile")["money"].Integer(); }
};

TEST_F(AdsTest, OnlyWhatWasBegunCountsAndOnlyOnce) {
  const Json first = Begin("slot_Starter");
  const Json second = Begin("bank");
  EXPECT_NE(first, second);
  // The views end in another order than they began. A repeated, empty or null id adds nothing, so
  // six reports count as two.
  for (const Json& id : {second, second, first, first, Json(""), Json()}) End(id);
  EXPECT_EQ(Watched(), 2);
  // None of these three counts: one was broken off, one has another source, and one ended without
  // the clock moving.
  End(Begin("bank"), false);
  End(Begin("bigwin_interstitial"));
  End(Begin("bank"), true, 0);
  EXPECT_EQ(Watched(), 2);

  const int64_t before = Money();
  server.Switch("set ads.unusedShow 12");
  client.Ask("ad.claimReward");
  EXPECT_EQ(Money(), before + 3000);
  EXPECT_EQ(client.CodeOf("ad.claimReward"), 411);
  EXPECT_EQ(Money(), before + 3000);
}

TEST_F(AdsTest, ALadderPaysWhatItHasShown) {
  const auto topReward = [&] {
    return client.Ask("ad.config")["config"]["points"].Items().back()["money"].Integer();
  };
  const int64_t before = Money(), first = topReward();
  EXPECT_EQ(first, 12'000);
  // With one view counted, the rise to level 40 leaves the ladder as it was. The claim pays the
  // old 12'000, and only afterwards is the top 48'000.
  End(Begin("bank"));
  server.Switch("set level 40");
  EXPECT_EQ(topReward(), first);
  server.Switch("set ads.unusedShow 30");
  client.Ask("ad.claimReward");
  EXPECT_EQ(Money(), before + first);
  EXPECT_EQ(topReward(), 4 * first);
}

TEST_F(AdsTest, ThirtyVideosADayCountHoweverTheyAreCollected) {
  const auto networks = [&] { return client.Ask("ad.config")["config"]["providers"].Items().size(); };
  const auto watchAll = [&] {
    int counted = 0;
    for (int i = 0; i < 40; ++i) {
      // Read anew in each round and compared before the claim, because a claim uses up the counter
      // and would distort a difference taken over the whole loop.
      const int64_t before = Watched();
      End(Begin("bank"));
      counted += int(Watched() - before);
      if (i % 7 == 0) client.Ask("ad.claimReward");
    }
    return counted;
  };
  EXPECT_GT(networks(), 0);
  EXPECT_EQ(watchAll(), 30);
  EXPECT_EQ(networks(), 0);
  EXPECT_EQ(client.CodeOf("ad.track", Json::Object{{"start", 1}, {"source", "bank"}}), 411);
  client.time = "2026-05-02T12:00:00.0000000+02:00";
  EXPECT_GT(networks(), 0);
  EXPECT_EQ(watchAll(), 30);
}

TEST_F(AdsTest, NobodyWatchesTenAtOnce) {
  std::vector<Json> views;
  for (int i = 0; i < 10; ++i) views.push_back(Begin("bank"));
  // The clock moves one second per view, so the ten views overlap and at most three may count.
  for (const Json& id : views) End(id, true, 1);
  EXPECT_LE(Watched(), 3);
}

TEST_F(AdsTest, AnOfferPaysItsVideo) {
  // Money goes first: its check wants no booster in the profile, and the x2 round leaves one
  // there.
  for (const std::string kind : {"money", "x2"}) {
    int64_t offered = 0;
    server.Switch(kind == "money" ? "set ads.spins 59" : "set ads.spins 119");
    for (int i = 0; i < 2; ++i) {
      server.Switch("next Starter lose");
      const Json spin = client.Spin();
      for (const Json& notification : spin["notifications"].Items())
        if (notification["type"] == "ad") offered += notification[kind].Integer();
    }
    EXPECT_GT(offered, 0) << kind;
    const int64_t before = Money();
    // Two views end, but the offer is paid once.
    for (int i = 0; i < 2; ++i) End(Begin("airplane"));
    EXPECT_EQ(Money(), before + (kind == "money" ? offered : 0));
    const Json profile = client.Ask("user.profile");
    EXPECT_EQ(profile["xExp"].Items().size(), kind == "x2");
  }
  End(Begin("wof"));
  EXPECT_EQ(Watched(), 0);
}

TEST_F(AdsTest, NewcomersPlayWithoutThem) {
  const auto countAds = [&](const std::string& result = "win 6") {
    int count = 0;
    for (int i = 0; i < 12; ++i) {
      server.Switch("next Starter " + result);
      const Json spin = client.Spin();
      for (const Json& notification : spin["notifications"].Items())
        count += notification["type"] == "adBigWin";
    }
    return count;
  };
  EXPECT_EQ(countAds(), 0);
  server.Switch("set level 10");
  // The same twelve wins that brought no ad to a newcomer bring two from level 10 on.
  EXPECT_EQ(countAds(), 2);
  EXPECT_EQ(countAds(R"(lose {"extra":{"x.bonusGame":{"reward":500}}})"), 0) << "no reels celebrate it";
}

}  // namespace
}  // namespace backend
