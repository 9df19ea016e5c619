/*
 * Plays whole games against a local server and checks that watched videos pay once, whatever
 * happens to the connection, the account or the count of videos. The fixture holds a server, a
 * game and scripted networks; its helpers call the controller and then let game time pass, in
 * which server and networks answer. Switch brings a trouble or changes the server's numbers, and
 * "ok" ends the trouble. The tests of house ads and of the start build their own server and game,
 * since their settings must be in place before the game begins.
 */
#include "SlotsVideoAdController.h"
#include "TestAdNetworks.h"
#include "app/player/UserServices.h"
#include "app/services/TestGame.h"
#include "backend/TestClient.h"
#include "engine/platform/Files.h"
#include "engine/platform/TestServer.h"
#include "engine/touch/Touches.h"

namespace commerce {
namespace {

using namespace engine;

// A player on the local server, whose networks have an ad.
struct SlotsVideoAdControllerTest : testing::Test {
  // Members are built from top to bottom: game is given server, and ads is looked up when there is
  // a game.
  backend::Server server;
  app::TestGame game{server};
  TestAdNetworks& networks = TestAdNetworks::Use();
  SlotsVideoAdController& ads = *app::ServiceProvider::slotVideoAdController;

  // The server pays for none that was shorter.
  SlotsVideoAdControllerTest() { networks.length = 3; }

  // Gives up after 40 seconds without failing the test; ShowVideo then has to answer for itself.
  void AwaitVideo() {
    for (int i = 0; i < 40 && !ads.IsVideoAvailable(); ++i) game.world.Pass(1);
  }
  // Adds each answer to a string, so that a comparison with "watched " fails also when the
  // callback comes twice or not at all.
  std::string Watch(const std::string& source = "test") {
    std::string log;
    AwaitVideo();
    ads.ShowVideo([&](bool isWatched) { log += isWatched ? "watched " : "not "; }, source);
    game.world.Pass(60);
    return log;
  }
  // The trouble comes before the video's end.
  void WatchInVain(const char* trouble = "drop ad.track") {
    // True at first, so that a callback that never comes fails the check below too.
    bool isWatched = true;
    AwaitVideo();
    ads.ShowVideo([&](bool watched) { isWatched = watched; }, "test");
    // With an ad of 3 seconds, half a second is well before its end, so the report of the watched
    // video meets the trouble.
    game.world.Pass(0.5);
    server.Switch(trouble);
    game.world.Pass(20);
    EXPECT_FALSE(isWatched);
  }
  void LogIn(const std::string& id, const std::string& token) {
    app::ServiceProvider::userServices->UpdateUserIdAndTokenAsync(id, token, nullptr, nullptr);
    game.world.Pass(3);
  }
  int64_t Claim() {
    // Tells a callback that never came from one that brought 0 coins.
    int64_t coins = -1;
    ads.ClaimReward([&](const BookedCoins& booked) { coins = booked.count; });
    game.world.Pass(20);
    return coins;
  }
  int64_t Money() {  // by the server's books
    // Without this request, Money() gives what the game believes by itself; some tests compare
    // both.
    app::ServiceProvider::userServices->RequestUserData();
    game.world.Pass(1);
    return app::ServiceProvider::userServices->Money();
  }
};

TEST_F(SlotsVideoAdControllerTest, VideosPayOnce) {
  const int64_t before = Money();
  EXPECT_EQ(Claim(), 0);
  EXPECT_EQ(Watch(), "watched ");
  EXPECT_EQ(ads.Config()->unusedShow, 1);
  // The game isn't told of this change. A configuration kept from before would still say 1, so the
  // 9 proves that the server was asked again.
  server.Switch("set ads.unusedShow 9");
  ads.UpdateAdsConfig();
  game.world.Pass(1);
  EXPECT_EQ(ads.Config()->unusedShow, 9) << "the video has made all older answers worthless";
  EXPECT_EQ(Watch(), "watched ");
  EXPECT_EQ(ads.Config()->unusedShow, 10);

  // The video is loaded beforehand, so that Watch needn't wait for one: its 3 seconds are over
  // before the delayed answer comes after 5.
  AwaitVideo();
  server.Switch("delay ad.config 5");
  ads.UpdateAdsConfig();
  game.world.Pass(0.1);
  // Only the question already on its way stays delayed. Its answer arrives within the 60 seconds
  // of Watch, and must not undo the step from 10 to 11.
  server.Switch("ok");
  EXPECT_EQ(Watch(), "watched ");
  EXPECT_EQ(ads.Config()->unusedShow, 11) << "an old answer that comes late changes nothing";

  // A nervous finger.
  int64_t sum = 0;
  // The second claim goes out before the first is answered. Both add to the sum, so 3000 in the
  // sum and in the balance means that the shows were paid once.
  for (int i = 0; i < 2; ++i) ads.ClaimReward([&](const BookedCoins& coins) { sum += coins.count; });
  game.world.Pass(1);
  EXPECT_EQ(sum, 3000);
  EXPECT_EQ(app::ServiceProvider::userServices->Money(), before + 3000);
  EXPECT_EQ(Money(), before + 3000);
  EXPECT_EQ(Claim(), 0);
}

// Whoever waits for an answer gets one, the next video can be watched, and none is paid twice.
TEST_F(SlotsVideoAdControllerTest, EveryFailureHasAnEnd) {
  int64_t money = Money();
  // One video is worth 200. After "fail" the first claim brings 0 and the next 200; after "lose"
  // it is 200 and then 0. Either way a round adds 200.
  const struct {
    std::string trouble;
    int64_t claimed;  // the server may have paid
  } cases[] = {{"fail", 0}, {"break", 200}, {"drop", 0}, {"lose", 200}, {"hang", 0}};
  for (const auto& [trouble, claimed] : cases) {
    SCOPED_TRACE(trouble);
    server.Switch(trouble + " ad.track" + (trouble == "fail" ? " 500" : ""));
    // The trouble is there before the video begins, and this attempt adds nothing to the 200 of
    // the round.
    EXPECT_EQ(Watch(), "not ");
    server.Switch("ok");
    game.world.Pass(5);
    EXPECT_EQ(Watch(), "watched ");
    server.Switch(trouble + " ad.claimReward" + (trouble == "fail" ? " 500" : ""));
    EXPECT_EQ(Claim(), claimed);
    server.Switch("ok");
    game.world.Pass(5);
    EXPECT_EQ(Claim(), 200 - claimed);
    // The expected balance grows inside this check, so the comparison with the server's books has
    // to come after it.
    EXPECT_EQ(app::ServiceProvider::userServices->Money(), money += 200);
    EXPECT_EQ(Money(), money);
  }
  game.world.TakeErrors();
}

TEST_F(SlotsVideoAdControllerTest, AVideoCountsOnceTheConnectionIsBackAlsoInTheNextRun) {
  WatchInVain();
  EXPECT_EQ(ads.Config()->unusedShow, 0);
  server.Switch("ok");
  // Nobody calls the controller here: it tells the server again by itself.
  game.world.Pass(15);
  EXPECT_EQ(ads.Config()->unusedShow, 1);

  WatchInVain();
  game.world.TakeErrors();
  game.world.Quit();
  server.Switch("ok");
  // The first run reports the video left over from the game that has quit. The second must not
  // report it again, so both see 2. The controller is looked up anew, as ads belongs to the old
  // game.
  for (int run = 0; run < 2; ++run) {
    app::TestGame next(server);
    next.world.Pass(15);
    EXPECT_EQ(app::ServiceProvider::slotVideoAdController->Config()->unusedShow, 2);
  }
}

// Maintenance says nothing about the video.
TEST_F(SlotsVideoAdControllerTest, AVideoThatTheServerRefusesIsForgotten) {
  // The first round meets only 453, and the video counts once the server is well: 0 becomes 1. In
  // the second, 411 answers the repeated report, so the video is dropped and the count stays 1.
  for (const bool isRefused : {false, true}) {
    WatchInVain("fail ad.track 453");
    if (isRefused) {
      server.Switch("fail ad.track 411");
      game.world.Pass(15);
    }
    server.Switch("ok");
    game.world.Pass(15);
    EXPECT_EQ(ads.Config()->unusedShow, 1);
  }
  game.world.TakeErrors();
}

// The next day has videos again, also for a game that has begun without any.
TEST_F(SlotsVideoAdControllerTest, ThereAreNoMoreThanTheServerCounts) {
  const auto ask = [&](const char* counted) {
    server.Switch(std::string("set ads.counted ") + counted);
    ads.UpdateAdsConfig();
    game.world.Pass(1);
  };
  EXPECT_EQ(Watch(), "watched ");
  // The game must already hold a video when the count changes, so that it is the server that turns
  // it down.
  AwaitVideo();
  server.Switch("set ads.counted 30");  // on another device
  EXPECT_EQ(Watch(), "not ");
  EXPECT_FALSE(ads.IsVideoAvailable());
  EXPECT_FALSE(ads.IsVideoOnItsWay());
  // At 29 there is room for one more. Watching it brings the count back to 30, and the offer ends
  // again.
  ask("29");
  AwaitVideo();
  EXPECT_EQ(Watch(), "watched ");
  EXPECT_EQ(ads.Config()->unusedShow, 2);
  EXPECT_FALSE(ads.IsVideoAvailable());
}

TEST_F(SlotsVideoAdControllerTest, AVideoCountsForWhoHasWatchedIt) {
  // Kept for the way back, since the game forgets them when the other player logs in.
  const std::string id = app::ServiceProvider::clientInfo->User()->UserId(),
                    token = app::ServiceProvider::clientInfo->User()->Token();
  EXPECT_EQ(Watch(), "watched ");
  WatchInVain();
  server.Switch("ok");
  backend::TestClient other(server.Url(), "other device");
  other.CreateUser();
  LogIn(other.user["uid"].Text(), other.user["token"].Text());
  game.world.Pass(15);
  // The video still waiting to be reported must not go to the player who is logged in now.
  EXPECT_EQ(ads.Config()->unusedShow, 0);
  LogIn(id, token);
  game.world.Pass(15);
  // One was counted at once, the other is reported only after its owner's return.
  EXPECT_EQ(ads.Config()->unusedShow, 2);
}

// They come in the place of a network's ad, once in a run.
struct HouseAdsTest : testing::Test {
  void SetUp() override {
    const auto offer = [this](const std::string& name, const std::string& bytes) {
      // The handler keeps its own copy of the bytes, since it is called long after offer has
      // returned.
      videos.Get(name, [bytes](const auto&, auto& response) { response.set_content(bytes, "video/mp4"); });
    };
    offer("/flag", ReadFile("tests/fuzz/VideoFuzz/flag.mp4"));
    offer("/broken", "A reef by night");
    videos.Start();
  }
  TestServer videos;
  const std::string good = "bken" + videos.address + "/flag", broken = "bken" + videos.address + "/broken";
};

TEST_F(HouseAdsTest, CountWhenMostOfThemWasSeen) {
  // At 5 seconds the key does nothing and the video runs on to its end. At 12 it closes the video
  // too early to count, at 16 late enough.
  const struct {
    double backKeyAt;
    bool isWatched;
  } cases[] = {{5, true}, {12, false}, {16, true}};
  // Each case needs a new game, because a house ad comes only once in a run.
  for (const auto& [backKeyAt, isWatched] : cases) {
    SCOPED_TRACE(backKeyAt);
    backend::Server server;
    server.Switch("set exp 100000");
    server.Switch("set ads.rewarded AdMob:1,bk,bkru/nowhere," + good);
    app::TestGame game(server);
    TestAdNetworks& networks = TestAdNetworks::Use();
    game.world.Pass(31);  // until the networks are asked again
    // Empty until the callback comes, which keeps "no answer yet" apart from "not watched".
    std::optional<bool> answer;
    const auto& ads = app::ServiceProvider::slotVideoAdController;
    ads->ShowVideo([&](bool watched) { answer = watched; }, "test");
    game.world.Pass(backKeyAt);
    Touches::Key("Escape");
    game.world.Pass(0.5);
    EXPECT_EQ(answer.has_value(), backKeyAt > 10);
    game.world.Pass(20);
    EXPECT_EQ(answer, isWatched);
    EXPECT_FALSE(networks.Take().contains("show"));
    // The house ad is used up, so the same call now reaches the network.
    ads->ShowVideo(nullptr, "test");
    game.world.Pass(3);
    EXPECT_TRUE(networks.Take().contains("show"));
  }
}

TEST_F(HouseAdsTest, GiveWayToTheNetworkWhenTheyAreBroken) {
  backend::Server server;
  server.Switch("set exp 100000");
  server.Switch("set ads.rewarded AdMob:1," + broken);
  app::TestGame game(server);
  TestAdNetworks& networks = TestAdNetworks::Use();
  game.world.Pass(31);
  std::optional<bool> answer;
  app::ServiceProvider::slotVideoAdController->ShowVideo([&](bool watched) { answer = watched; }, "test");
  // Enough for the network's ad of one second, but only if the broken video is given up at once.
  game.world.Pass(2);
  EXPECT_EQ(answer, true);
  EXPECT_TRUE(networks.Take().contains("show"));
}

TEST_F(HouseAdsTest, SomeNetworksHaveThemAlone) {
  backend::Server server;
  server.Switch("set exp 100000");
  server.Switch("set ads.rewarded YandexMobileAds:nofill," + good);
  app::TestGame game(server);
  TestAdNetworks::Use();
  // The network takes a second to say that it has no ad.
  game.world.Pass(2);
  std::optional<bool> answer;
  app::ServiceProvider::slotVideoAdController->ShowVideo([&](bool watched) { answer = watched; }, "test");
  game.world.Pass(25);
  EXPECT_EQ(answer, true);
  // The only house ad has been seen and the network has none, so nothing is left.
  EXPECT_FALSE(app::ServiceProvider::slotVideoAdController->IsVideoAvailable());
}

TEST(AdsAtStartTest, TheGameStartsWithoutThem) {
  for (const std::string trouble : {"fail ad.config 500", "hang ad.config", "break ad.config"}) {
    SCOPED_TRACE(trouble);
    backend::Server server;
    // Comes before the game is built, so that its first question for the configuration already
    // fails.
    server.Switch(trouble);
    app::TestGame game(server);
    const auto& ads = app::ServiceProvider::slotVideoAdController;
    EXPECT_FALSE(ads->IsVideoAvailable());
    bool isWatched = true;
    ads->ShowVideo([&](bool watched) { isWatched = watched; }, "test");
    // No time passes after the call: without a configuration the answer comes from within
    // ShowVideo.
    EXPECT_FALSE(isWatched);
    server.Switch("ok");
    game.world.Pass(40);
    // The game has asked again by itself, as the test never calls UpdateAdsConfig.
    EXPECT_TRUE(ads->Config());
    game.world.TakeErrors();
  }
}

}  // namespace
}  // namespace commerce
