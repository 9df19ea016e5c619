/*
 * Runs the preloader against a test server in a world whose time the tests move on by hand, and
 * checks what ends up in the cache. Load starts a manager unless told not to, builds the list of
 * bundles from names and begins the download with a bar and a listener that record what they are
 * told. A test switches the server's behaviour, lets time pass and reads `completed`, the bar, the
 * listener and the cache.
 */
#include "AssetBundlesPreloadBuilder.h"
#include "TestBundles.h"
#include "engine/platform/Device.h"
#include "framework/log/Log.h"

namespace framework {
namespace {
using enum AssetBundlePreloaderState;

// Keeps every fraction it is shown, so that a test can check the first and the last, and lets a
// test play the player who cancels.
class Bar : public AbstractProgressBar {
 public:
  bool IsOperationCancelled() const override { return cancelled; }
  void SetProgress(float progress, int64_t, int64_t, std::string_view) override { shown.push_back(progress); }
  std::vector<float> shown;
  bool cancelled = false;
};

class Listener : public engine::Object, public IRequestStateListener {
 public:
  void OnBeginRequest(const std::string&, const std::string&) override { ++underWay; }
  void OnRequestProgress(const std::string&, float) override {}
  void OnEndRequest(const std::string&, const std::string&) override { --underWay; }
  void OnWaitForInternet() override {}
  void OnWaitForInternetStop() override {}
  void OnFatalError(const std::string&) override {}
  // Requests begun less requests ended. It must be back at 0 after a cancelled load too.
  int underWay = 0;
};

struct AssetBundlePreloaderTest : BundlesTest {
  Bar& bar = world.Root().AddChild("bar").Add<Bar>();
  Listener listener;
  bool completed = false;

  // With `isFirst` false the manager of an earlier Start stays, along with the downloads it still
  // has under way.
  void Load(std::vector<std::string> names, bool isFirst = true) {
    if (isFirst) Start();
    world.Step(0.1);
    AssetBundlesPreloadBuilder builder(manager.get());
    for (const auto& name : names) builder.AddBundleToDownload(name);
    builder.AddDependantBundles();
    AssetBundlePreloaderExtension::StartLoadWithProgressBar(
        builder.Build(), bar, &bar, [this] { completed = true; }, &listener);
  }
};

TEST_F(AssetBundlePreloaderTest, AVersionThatTheServerHasMeanwhileIsDownloaded) {
  Start();
  world.Step(0.1);
  // Packed again after the manager started, so what the manager learned then no longer fits what
  // the server has.
  Pack("lobby", {{"templates/tile.json", R"({"name": "new tile"})"}});
  Load({"lobby"}, false);
  world.Pass(20);
  world.TakeErrors();
  EXPECT_TRUE(completed && Bundle("lobby").IsBundleCached());
}

TEST_F(AssetBundlePreloaderTest, ItFillsTheCacheAndShowsHowFarItIs) {
  Load({"lobby", "promos/sale"});
  EXPECT_EQ(listener.underWay, 1);
  world.Pass(1);
  EXPECT_TRUE(completed);
  EXPECT_EQ(listener.underWay, 0);
  EXPECT_EQ(bar.shown.front(), 0);
  EXPECT_EQ(bar.shown.back(), 1);
  EXPECT_TRUE(Bundle("lobby").IsBundleCached() && Bundle("promos/sale").IsBundleCached());
  EXPECT_EQ(Counts(), "000");

  // The second load finds its bundle in the cache, so it must complete although the server now
  // drops every bundle request.
  completed = false;
  server->Switch("drop bundle");
  Load({"lobby"});
  world.Step(0.1);
  EXPECT_TRUE(completed) << "nothing was missing";
}

TEST_F(AssetBundlePreloaderTest, ItOutlivesALostConnectionAndASilentServer) {
  for (const auto* trouble : {"drop bundle", "hang bundle", "fail bundle 500"}) {
    server->Switch(trouble);
    Log::Trace("Before {0}", trouble);
    Load({"lobby"});
    world.Pass(10);
    EXPECT_FALSE(completed) << trouble;
    EXPECT_TRUE(Log::GetBuffer(true).contains("Before")) << "error reports carry what came before";
    engine::Device::Facts().reachability = engine::Reachability::NotReachable;
    world.Pass(10);
    server->Switch("ok");
    engine::Device::Facts().reachability = engine::Reachability::ReachableViaCarrierDataNetwork;
    world.Pass(2);
    // The flag is reset and the cache emptied in each round. Otherwise the next trouble would find
    // `completed` already true or nothing left to download.
    EXPECT_TRUE(std::exchange(completed, false)) << trouble;
    engine::BundleCache::Clear();
  }
}

TEST_F(AssetBundlePreloaderTest, ItLeavesADeadConnectionButWaitsForASlowServer) {
  server->Switch("hang bundle");
  Load({"lobby"});
  world.Pass(5);
  server->Switch("ok");
  Load({"lobby"}, false);  // shares the download
  world.Pass(15);
  EXPECT_TRUE(std::exchange(completed, false));
  engine::BundleCache::Clear();
  server->Switch("delay bundle 35");
  Load({"lobby"}, false);
  world.Pass(85);
  EXPECT_TRUE(completed);
}

TEST_F(AssetBundlePreloaderTest, OnlySilenceMakesItMorePatient) {
  server->Switch("drop bundle");
  Load({"lobby"});
  world.Pass(5);
  server->Switch("hang bundle");
  world.Pass(2);
  server->Switch("ok");
  world.Pass(16);
  EXPECT_TRUE(completed);
}

TEST_F(AssetBundlePreloaderTest, ThePlayerCanCancelIt) {
  server->Switch("hang bundle");
  Load({"lobby"});
  world.Step(0.1);
  // One step must be enough to notice this. The 20 seconds with a healthy server then show that
  // nothing goes on in secret.
  bar.cancelled = true;
  world.Step(0.1);
  EXPECT_EQ(listener.underWay, 0);
  server->Switch("ok");
  world.Pass(20);
  EXPECT_FALSE(completed || Bundle("lobby").IsThisBundleCached());
}

TEST_F(AssetBundlePreloaderTest, LargeBundlesStartFirstAndSmallOnesFillTheRest) {
  // Twelve equal bundles start 3 downloads, while one large and eleven tiny ones start 9 of 12, so
  // the limit depends on the sizes and not on a fixed number.
  const std::vector<std::pair<std::vector<size_t>, int>> cases{
      {std::vector<size_t>(12, 1000), 3},  // the sizes, and how many start at once
      {{100000, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1}, 9}};
  for (const auto& [sizes, started] : cases) {
    std::filesystem::remove_all(folder);
    std::vector<std::string> names;
    for (const size_t size : sizes) {
      names.push_back("b" + std::to_string(names.size()));
      std::filesystem::create_directories(folder);
      Write(names.back() + ".bundle", std::string(size, 'x'));
    }
    int downloads = 0;
    // Each start is counted by its log line. The server hangs, so no download ends and makes room
    // for another before the count is checked.
    const auto lines = world.log.Written.Connect(
        [&](const engine::Log::Line& line) { downloads += line.message.starts_with("+ "); });
    server->Switch("hang bundle");
    Load(names);
    EXPECT_EQ(downloads, started);
  }
}

}  // namespace
}  // namespace framework
