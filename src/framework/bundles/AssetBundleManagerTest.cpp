/*
 * Runs a manager against a test server and checks what it makes of good, broken and changed
 * manifests. Start() sets it going, world.Step and world.Pass let time go on, server->Switch
 * brings trouble, and policy->heard keeps what the policy was told, in order. The tests of
 * BundleManifest and of the settings work on those objects directly, without a server.
 */
#include "BundleManifest.h"
#include "TestBundles.h"
#include "engine/platform/BundleCache.h"
#include "engine/platform/Device.h"

namespace framework {
namespace {

using testing::ElementsAre;

struct AssetBundleManagerTest : BundlesTest {};

TEST_F(AssetBundleManagerTest, TheManifestTellsWhichBundlesThereAre) {
  Start();
  // Until the manifest is read no bundle can be asked for, and a second Init() throws while the
  // first still runs.
  EXPECT_THROW(Bundle("lobby"), InvalidOperationError);
  EXPECT_THROW(manager->Init(policy), Error);
  world.Step(0.1);
  ASSERT_TRUE(manager->IsInitialized());
  EXPECT_EQ(Bundle("lobby").Dependencies().at(0), &Bundle("common"));
  EXPECT_EQ(manager->BuildUrlForBundle(Bundle("promos/sale")), server->Url() + "/android/promos/sale.bundle");
  EXPECT_FALSE(AssetBundleManagerExtension::GetBundle(manager.get(), "Lobby"));
  EXPECT_THAT(policy->heard, ElementsAre("ready"));
}

TEST_F(AssetBundleManagerTest, ABundleTakesNoQueryFromTheBaseAddress) {
  Start();
  world.Step(0.1);
  // This manager gets no Init(), yet it builds addresses: that doesn't depend on its having read a
  // manifest.
  const AssetBundleManager other(&CoroutineHelper::Instance(), "http://host/android?uid=7", "manifest.json");
  EXPECT_EQ(other.BuildUrlForBundle(Bundle("lobby")), "http://host/android/lobby.bundle");
}

TEST_F(AssetBundleManagerTest, ThePolicyDecidesAboutEveryFailure) {
  for (const auto* trouble : {"fail manifest 500", "break manifest", "drop manifest", "hang manifest"}) {
    server->Switch(trouble);
    policy->tries = 2;
    Start();
    // Has to cover two tries even when each ends only by its timeout, as with the hanging
    // manifest.
    world.Pass(70);
    EXPECT_FALSE(manager->InitInProgress() || manager->AllBundles()) << trouble;
    server->Switch("ok");
  }
  EXPECT_THAT(policy->heard,
              ElementsAre("HTTP/1.1 500 Internal Server Error", "HTTP/1.1 500 Internal Server Error",
                          "no JSON", "no JSON", "The network connection was lost",
                          "The network connection was lost", "Request timeout", "Request timeout"));
  world.TakeErrors();
  // Once the policy gave up, the same manager takes another Init().
  manager->Init(policy);
  world.Step(0.1);
  EXPECT_TRUE(manager->IsInitialized());
}

// The game runs on for days, and the server changes its bundles meanwhile.
TEST_F(AssetBundleManagerTest, ANewVersionIsLoadedByTheRunningGame) {
  Start();
  world.Step(0.1);
  IAssetBundle& common = Bundle("common");
  common.LoadAndRetain(nullptr, false);
  world.Pass(1);
  const std::string firstHash = common.Info().hash;
  Pack("common", {{"templates/coin.json", R"({"name": "new coin"})"}});
  Pack("lobby", {{"templates/tile.json", R"({"name": "new tile"})"}});
  Pack("events/fresh", {{"templates/tent.json", R"({"name": "tent"})"}});
  Write("lobby.json", R"({"directDependencies": ["common", "events/fresh"]})");

  // The test calls no Refresh(): the manager has to find the new manifest by itself while the
  // lobby loads.
  Bundle("lobby").LoadAndRetain(nullptr, false);
  world.Pass(30);
  world.TakeErrors();
  EXPECT_EQ(world.assets.Find<engine::SceneObject>("lobby:tile")->name, "new tile");
  EXPECT_EQ(world.assets.Find<engine::SceneObject>("common:coin")->name, "coin") << "somebody holds it";
  EXPECT_NE(common.Info().hash, firstHash);
  EXPECT_TRUE(Bundle("events/fresh").IsCompleted()) << "the lobby needs it now";

  Bundle("lobby").Unload();
  common.Unload();
  EXPECT_EQ(Counts(), "0000");
  // With the last holder gone the old content is out of use, and the version under the new hash
  // was never fetched, so the next load has to download it.
  EXPECT_FALSE(common.IsBundleCached());
  Bundle("lobby").LoadAndRetain(nullptr, false);
  world.Pass(1);
  EXPECT_EQ(world.assets.Find<engine::SceneObject>("common:coin")->name, "new coin");
}

TEST_F(AssetBundleManagerTest, AServerInTroubleIsNotFlooded) {
  server->Switch("fail manifest 500");
  Start();
  // The tries fall at about 0, 3 and 6 seconds; the next would come at 9.
  world.Pass(7);
  EXPECT_EQ(policy->heard.size(), 3) << "a try every three seconds";
}

TEST_F(AssetBundleManagerTest, ThePolicyHearsThatTheManifestCanBeReadAgain) {
  Start();
  world.Step(0.1);
  server->Switch("fail manifest 500");
  // The manager is ready already, so the failure comes from the second reading. The 4 seconds
  // below leave room for the pause before the next try.
  manager->Refresh();
  world.Pass(1);
  EXPECT_NE(policy->heard.back(), "ready");
  server->Switch("ok");
  world.Pass(4);
  EXPECT_EQ(policy->heard.back(), "ready");
  world.TakeErrors();
}

TEST_F(AssetBundleManagerTest, WithoutANetworkItWaits) {
  engine::Device::Facts().reachability = engine::Reachability::NotReachable;
  Start();
  world.Step(0.1);
  // No failed request is among these: a missing network is told apart from a failure.
  EXPECT_THAT(policy->heard, ElementsAre("offline", "online", "ready"));
}

// In order: no list, an entry that is no object, one without a name, a name twice, a bundle that
// needs itself, and two that need each other. An empty list is accepted.
TEST(BundleManifestTest, OneThatCannotBeTrustedIsRefused) {
  engine::TestWorld world;
  for (const auto* manifest : {
           R"({})",
           R"({"bundles": [7]})",
           R"({"bundles": [{"size": 1}]})",
           R"({"bundles": [{"name": "a"}, {"name": "a"}]})",
           R"({"bundles": [{"name": "a", "directDependencies": ["a"]}]})",
           R"({"bundles": [{"name": "a", "directDependencies": ["b"]},
                           {"name": "b", "directDependencies": ["a"]}]})",
       })
    EXPECT_THROW(BundleManifest{JsonObject(manifest)}, Error) << manifest;
  EXPECT_TRUE(BundleManifest(JsonObject(R"({"bundles": []})")).AllBundles().empty());
}

// Dropping a bundle goes on to those that need it: b falls for want of x, then a for want of b,
// although d, its other need, is there.
TEST(BundleManifestTest, ABundleThatNeedsAnUnknownOneCostsOnlyThoseThatNeedIt) {
  engine::TestWorld world;
  const BundleManifest manifest(JsonObject(R"({"bundles": [
    {"name": "a", "directDependencies": ["b", "d"]}, {"name": "b", "directDependencies": ["x"]},
    {"name": "c", "directDependencies": ["d"]}, {"name": "d"}]})"));
  std::string names;
  for (const auto& [name, info] : manifest.AllBundles()) names += name;
  EXPECT_EQ(names, "cd");
  EXPECT_EQ(world.TakeErrors(),
            "The bundle b can't be used: it needs x, which isn't there\n"
            "The bundle a can't be used: it needs b, which isn't there\n");
}

// Both a and b lead to c, and c to d, yet each is listed once. The direct dependencies are c
// alone, since d is needed only through c.
TEST(BundleManifestTest, SharedDependenciesCountOnce) {
  engine::TestWorld world;
  const BundleManifest manifest(JsonObject(R"({"bundles": [
    {"name": "a", "directDependencies": ["c"]}, {"name": "b", "directDependencies": ["c"]},
    {"name": "c", "directDependencies": ["d"]}, {"name": "d"}]})"));
  std::string names;
  for (const auto* bundle : manifest.GetBundlesAndAllDependencies({"a", "b"})) names += bundle->name;
  EXPECT_EQ(names, "abcd");
  EXPECT_EQ(manifest.GetDirectDependensiesFromBundles({"a", "b"}).size(), 1);
}

// The address is given at run time alone, without a described one, and that is enough.
TEST(AssetBundleManagerSettingsTest, AnotherAddressHoldsForTheRun) {
  engine::TestWorld world;
  AssetBundleManagerSettings settings;
  settings.SetAssetsUrl("http://assets/");
  settings.SetVersion("3");
  EXPECT_EQ(settings.ServerBaseUrl(), "http://assets/android");
  EXPECT_EQ(settings.ManifestName(), "manifest_v3.json");
}

}  // namespace
}  // namespace framework
