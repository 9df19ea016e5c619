/*
 * Checks in a test world which provider is chosen, when the next one is asked and how an outcome
 * reaches the caller. Ids such as "nofill", "closed" and "broken" steer what the test networks do.
 * Two tests let time pass and then compare the log of requests and shows, which Take returns and
 * empties.
 */
#include "PageVideoProvider.h"
#include "TestAdNetworks.h"
#include "VideoAdManager.h"
#include "engine/TestWorld.h"
#include "engine/platform/Bundle.h"
#include "engine/platform/Device.h"

namespace commerce {
namespace {

using namespace engine;
using Entries = std::vector<std::string>;

struct VideoAdManagerTest : testing::Test {
  TestWorld world;
  TestAdNetworks& networks = TestAdNetworks::Use();
  Tasks tasks;

  VideoAdManagerTest() { world.assets.Mount("", OpenFolder("content")); }
  static AdConfig With(const Entries& rewarded, const Entries& interstitial = {}) {
    AdConfig config;
    config.providers = rewarded;
    config.providersInterstitial = interstitial;
    return config;
  }
  static Task<> Watch(AdUnit* unit, std::string* answer) {
    *answer = co_await unit->ShowAd(nullptr) == AdEnd::Watched ? "yes" : "no";
  }
  static Task<> Watch(IVideoAdProvider* provider, std::string* answer) {
    *answer = co_await provider->ShowAd() == AdEnd::Watched ? "yes" : "no";
  }
  std::string Show(AdUnit& unit) {
    std::string answer;
    tasks.Run(Watch(&unit, &answer));
    world.Pass(1.5);
    return answer;
  }
};

TEST_F(VideoAdManagerTest, AsksOneAfterTheOtherAndRestsAfterTheLast) {
  // "Other:3" lacks AdMob's prefix, so it gets no provider and isn't in the log.
  VideoAdManager manager(With({"AdMob:nofill1", "AdMob:nofill2", "Other:3"}));
  AdUnit& unit = manager.Unit(AdKind::Rewarded);
  world.Pass(2.5);
  EXPECT_EQ(networks.Take(), "nofill1 nofill2 ");
  EXPECT_FALSE(unit.IsAdAvailable());
  EXPECT_EQ(Show(unit), "no");
  // With the 1.5 seconds of Show, 26.5 seconds go by without a new request.
  world.Pass(25);
  EXPECT_EQ(networks.Take(), "");
  // nofill1 is asked again, then 4 has an ad and ends the search before 5.
  manager.UseConfig(With({"AdMob:nofill1", "AdMob:4", "AdMob:5"}));
  world.Pass(5);
  EXPECT_EQ(networks.Take(), "nofill1 4 ");
  EXPECT_TRUE(unit.IsAdAvailable());
  EXPECT_EQ(unit.CurrentProviderId(), "AdMob:4");
  manager.UseConfig(With({"AdMob:6", "AdMob:4"}));  // what is ready stays so
  EXPECT_TRUE(unit.IsAdAvailable());
}

// In each log the second entry is shown, and what follows "show" tells the habit: "nofill 2"
// starts again from the top of the list, a repeated "2" or "closed" stays with the entry, and "3"
// goes on to the next one. After "closed" AdMob's interstitial goes on, while its rewarded ad
// stays, though it starts over once an ad was watched.
TEST_F(VideoAdManagerTest, EachNetworkHasItsHabits) {
  const struct {
    std::string network, second;
    AdKind kind;
    const char *shown, *log;
  } cases[] = {{"AdMob:", "2", AdKind::Rewarded, "yes", "nofill 2 show nofill 2 "},
               {"AdMob:", "2", AdKind::Interstitial, "yes", "nofill 2 show 2 "},
               {"AdMob:", "closed", AdKind::Rewarded, "no", "nofill closed show closed "},
               {"AdMob:", "closed", AdKind::Interstitial, "no", "nofill closed show 3 "},
               {"AdMob:", "broken", AdKind::Interstitial, "no", "nofill broken show 3 "},
               {"YandexMobileAds:", "2", AdKind::Rewarded, "yes", "nofill 2 show 2 "},
               {"YandexMobileAds:", "2", AdKind::Interstitial, "yes", "nofill 2 show nofill 2 "},
               {"MyTarget", "2", AdKind::Interstitial, "yes", "nofill 2 show nofill 2 "}};
  for (const auto& [network, second, kind, shown, log] : cases) {
    SCOPED_TRACE(network + second + " " + std::to_string(int(kind)));
    // Both units get the same entries, so the log has to keep to one kind.
    networks.logged = kind;
    const Entries entries{network + "nofill", network + second, network + "3"};
    VideoAdManager manager(With(entries, entries));
    world.Pass(3);
    EXPECT_EQ(Show(manager.Unit(kind)), shown);
    world.Pass(3);
    EXPECT_EQ(networks.Take(), log);
  }
  EXPECT_TRUE(world.TakeErrors().contains("The network failed\n"));
}

// No time has to pass, as CurrentProviderId names a provider right after the manager is built.
// "editor" is skipped on Android, where there is a network, and is the only entry of three that
// counts on the desktop. An empty list gives an empty id.
TEST_F(VideoAdManagerTest, TheServersListChoosesTheNetwork) {
  const struct {
    Platform platform;
    Entries entries;
    std::string provider;
  } cases[] = {{Platform::Android, {"AdMob:1", "YandexMobileAds:2"}, "YandexMobileAds:2"},
               {Platform::IPhone, {"AdMob:1", "MyTarget:2"}, "MyTarget"},
               {Platform::Android, {"editor", "AdMob:1"}, "AdMob:1"},
               {Platform::Android, {}, ""},
               {Platform::Desktop, {"AdMob:1", "Vungle", "editor"}, "editor"}};
  for (const auto& [platform, entries, provider] : cases) {
    Device::Facts().platform = platform;
    const VideoAdManager manager(With(entries));
    EXPECT_EQ(manager.Unit(AdKind::Rewarded).CurrentProviderId(), provider);
  }

  // An app from elsewhere has a placement of its own.
  Device::Facts().platform = Platform::Android;
  Device::Facts().isAppFromStore = false;
  AdConfig config = With({"AdMob:1", "AdMob:2"});
  config.fallOffProvider = "AdMob:elsewhere";
  EXPECT_EQ(VideoAdManager(config).Unit(AdKind::Rewarded).CurrentProviderId(), "AdMob:elsewhere");
}

// The page answers by calling a method of an object named after the network. The message must suit
// the kind: "OnComplete" doesn't end an interstitial, whose answer stays empty.
TEST_F(VideoAdManagerTest, AWebPageTellsWhatBecameOfItsVideos) {
  const struct {
    const char *network, *message;
    AdKind kind;
    const char* answer;
  } cases[] = {{"VKVideo", "OnComplete", AdKind::Rewarded, "yes"},
               {"VKVideo", "OnSkip", AdKind::Rewarded, "no"},
               {"VKVideo", "OnComplete", AdKind::Interstitial, ""},
               {"OKVideo", "OnCompleteInterstitial", AdKind::Interstitial, "yes"},
               {"OKVideo", "OnInterstitialFail", AdKind::Interstitial, "no"}};
  for (const auto& [network, message, kind, answer] : cases) {
    SCOPED_TRACE(std::string(network) + message);
    PageVideoProvider page(network, kind);
    std::string outcome;
    tasks.Run(Watch(&page, &outcome));
    SceneObject* receiver = world.Root().FindNamed(network + std::string("GOReceiver"));
    ASSERT_TRUE(receiver && receiver->Call(message, "the page's reason"));
    world.Step(0.1);
    EXPECT_EQ(outcome, answer);
    // A watch without an answer still points to page and outcome, which end with this round, so it
    // is stopped first.
    tasks.StopAll();
  }
  EXPECT_TRUE(world.TakeErrors().contains("the page's reason"));
}

}  // namespace
}  // namespace commerce
