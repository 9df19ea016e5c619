/*
 * Tests how bundles load, share dependencies and recover from failures, against a server that can
 * be told to drop, hang or delay its replies. The tests move the world's time forward and then
 * compare holder counts, errors and what the policy has heard. Load appends the outcome of each
 * callback to `completed`, which thus shows their order, too.
 */
#include "AssetBundleLoad.h"
#include "StreamingAssets.h"
#include "TestBundles.h"
#include "engine/platform/Device.h"

namespace framework {
namespace {

struct AssetBundleLoadTest : BundlesTest {
  std::string completed;

  AssetBundleLoadTest() {
    Start();
    world.Step(0.1);
    // Drops what the policy heard during the start, so that a test sees only what it causes
    // itself.
    policy->heard.clear();
  }
  void Load(const std::string& name, bool parallel = false) {
    Bundle(name).LoadAndRetain(
        [this](IAssetBundle& bundle) {
          completed += bundle.BundleName() + (bundle.AssetBundle() ? " loaded " : " missing ");
        },
        parallel);
  }
};

TEST_F(AssetBundleLoadTest, WhatABundleNeedsComesAndGoesWithIt) {
  Load("lobby");
  Load("lobby");
  // One holder for common, two for the lobby and none for the sale: the second load of the lobby
  // doesn't retain common again.
  EXPECT_EQ(Counts(), "120");
  EXPECT_TRUE(Bundle("lobby").InProgress());
  world.Pass(0.5);
  EXPECT_EQ(completed, "lobby loaded lobby loaded ");
  Load("lobby");
  EXPECT_EQ(completed, "lobby loaded lobby loaded lobby loaded ") << "at once, as it is there";
  EXPECT_TRUE(world.assets.Find<engine::SceneObject>("common:coin"));
  EXPECT_EQ(Bundle("lobby").Downloaded(), Bundle("lobby").OverallSize());

  // Three loads need three calls of Unload; the last one releases common as well.
  for (int i = 0; i < 3; ++i) Bundle("lobby").Unload();
  EXPECT_EQ(Counts(), "000");
  EXPECT_FALSE(world.assets.Find<engine::SceneObject>("common:coin"));
  EXPECT_TRUE(Bundle("lobby").IsBundleCached());
  EXPECT_THROW(Bundle("lobby").Unload(), InvalidOperationError);
  EXPECT_THROW(Bundle("lobby").Retain(), InvalidOperationError);
}

TEST_F(AssetBundleLoadTest, ALostConnectionComesBack) {
  server->Switch("drop bundle");
  Load("lobby");
  // Tries at about 0, 3 and 6 seconds fall into this time. The next, at 9, falls into the three
  // seconds after the switch.
  world.Pass(7);
  EXPECT_EQ(completed, "");
  EXPECT_EQ(policy->heard.size(), 3) << "a try every three seconds";
  server->Switch("ok bundle");
  world.Pass(3);
  EXPECT_EQ(completed, "lobby loaded ");
  EXPECT_EQ(policy->underWay, 0);
  world.TakeErrors();
}

TEST_F(AssetBundleLoadTest, ADamagedFileIsRefused) {
  policy->tries = 1;
  std::string file = engine::ReadFile(folder + "/common.bundle");
  // One bit changes and the length stays, so only the content can give the damage away.
  file[40] ^= 1;
  Write("common.bundle", file);
  Load("lobby");
  world.Pass(1);
  // A dependency that has failed for good counts as completed, or the lobby would wait for it
  // without end.
  EXPECT_EQ(completed, "lobby loaded ");
  EXPECT_EQ(Bundle("lobby").Error(), "The reply is damaged") << "that of what it needs";
  EXPECT_FALSE(Bundle("common").IsThisBundleCached());

  Bundle("lobby").Unload();
  // The same operation again restores the byte, as x ^ 1 ^ 1 is x.
  file[40] ^= 1;
  Write("common.bundle", file);
  // ReadNewManifest pauses for ten seconds after a reading, and Refresh does nothing until that is
  // over.
  world.Pass(10);  // the manifest isn't read all the time
  policy->tries = 2;
  Load("lobby");
  world.Pass(4);
  EXPECT_EQ(Bundle("lobby").Error(), "");
  world.TakeErrors();
}

TEST_F(AssetBundleLoadTest, WhoeverLetsGoEndsTheDownload) {
  server->Switch("hang bundle");
  for (const auto* name : {"promos/sale", "lobby"}) {
    // The lobby is given up while it still waits for common, which hangs. Its callback has to come
    // all the same.
    Load(name);
    world.Pass(1);
    Bundle(name).Unload();
    world.Pass(1);
  }
  EXPECT_EQ(completed, "promos/sale missing lobby missing ");
  EXPECT_EQ(policy->underWay, 0);
  EXPECT_TRUE(policy->heard.empty());

  server->Switch("ok bundle");
  Load("promos/sale");
  // No time passes between these calls, so the second load begins right after the first was given
  // up and mustn't end with it.
  Bundle("promos/sale").Unload();
  Load("promos/sale");
  world.Pass(1);
  EXPECT_TRUE(Bundle("promos/sale").AssetBundle());
}

TEST_F(AssetBundleLoadTest, AnErrorOfWhoeverWatchesKeepsNobodyWaiting) {
  struct Broken : TestPolicy {
    void OnBeginRequest(const std::string&) override { throw std::runtime_error("broken"); }
  };
  AssetBundleLoad bundle(Bundle("common").Info(), manager->BuildUrlForBundle(Bundle("common")), {},
                         std::make_shared<Broken>(), &CoroutineHelper::Instance());
  bundle.LoadAndRetain(nullptr, false);
  // The exception becomes the bundle's error before LoadAndRetain returns, without a step of the
  // world.
  EXPECT_EQ(bundle.Error(), "broken");
  EXPECT_EQ(world.TakeErrors(), "broken\n");
}

TEST_F(AssetBundleLoadTest, DownloadsGoOneByOneUnlessTheyMayBeParallel) {
  server->Switch("delay bundle 1");
  Load("common");
  Load("promos/sale");
  // Each reply takes a second: common is there at 1, and the sale, which had to queue, is due at
  // 2. The lobby starts at 1.5 beside it and is due at 2.5, hence the order at the end.
  world.Pass(1.5);
  EXPECT_EQ(completed, "common loaded ");
  for (int i = 0; i < 2; ++i) Load("lobby", true);
  world.Pass(0.2);
  EXPECT_EQ(policy->underWay, 2) << "the sale, and one lobby for both";
  world.Pass(1);
  EXPECT_EQ(completed, "common loaded promos/sale loaded lobby loaded lobby loaded ");
}

TEST_F(AssetBundleLoadTest, ALoadThatWasGivenUpHoldsUpNoOther) {
  server->Switch("drop bundle");
  Load("common");
  world.Pass(0.5);  // the load waits for its next try
  Bundle("common").Unload();
  server->Switch("ok bundle");
  Load("promos/sale");
  world.Pass(0.5);
  EXPECT_TRUE(Bundle("promos/sale").AssetBundle());
  world.TakeErrors();
}

TEST_F(AssetBundleLoadTest, BundlesThatComeWithTheAppNeedNoServer) {
  StreamingAssets::Initialize(folder);
  // Starts over, so that the bundles are made after StreamingAssets knows the folder.
  manager.reset();
  Start();
  world.Step(0.1);
  // With the server dropping each bundle, a load that succeeds must have used the files of the
  // app.
  server->Switch("drop bundle");
  EXPECT_TRUE(Bundle("promos/sale").IsThisBundleCached());
  Load("promos/sale");
  EXPECT_EQ(completed, "promos/sale loaded ");
  // The folder comes from the bundle's name, the file from the last part of the address without
  // its parameters.
  EXPECT_EQ(BundleLoaderWithStreamingAssets::GetFileName("http://host/a/slot_ab12?uid=7", "slots/slot"),
            "slots/slot_ab12");
  // This path leaves the folder and enters it again. The file is there, yet a way through ".."
  // isn't accepted.
  EXPECT_FALSE(StreamingAssets::FileExists("../" + std::filesystem::path(folder).filename().string() +
                                           "/common.bundle"));
}

}  // namespace
}  // namespace framework
