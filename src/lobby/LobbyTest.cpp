#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "LobbyController.h"
#include "app/player/User.h"
#include "app/services/TestGame.h"
#include "engine/content/SceneFiles.h"
#include "engine/content/TestContent.h"
#include "engine/touch/TouchItem.h"
#include "engine/touch/Touches.h"
#include "framework/bundles/AssetBundleManagerSettings.h"
#include "tiles/PlayLockAnimationData.h"
#include "ui/windows/WindowClasses.h"

namespace lobby {
namespace {

using namespace engine;

// The game's start and its lobby, on a server that may have troubles. The slots are empty scenes.
struct LobbyTest : testing::Test {
  const std::string folder = testing::TempDir() + "LobbyTest." + std::to_string(getpid());
  const std::string bundles = folder + "/offered";
  std::unique_ptr<backend::Server> server;
  std::unique_ptr<app::TestRun> game;

  void SetUp() override {
    std::filesystem::create_directories(bundles);
    for (const std::string name : {"hud", "lobby", "starter", "aqua"}) Offer(name);
    server = std::make_unique<backend::Server>(backend::Options{.bundles = bundles});
  }
  void TearDown() override {
    game.reset();
    std::filesystem::remove_all(folder);
  }

  std::string FileOf(const std::string& bundle) const { return bundles + "/" + bundle + ".bundle"; }
  void Offer(const std::string& bundle) const {
    if (bundle == "hud" || bundle == "lobby")
      return PackBundle(*OpenFolder("content/bundles/" + bundle), FileOf(bundle));
    const std::string scene = bundle == "aqua" ? "aqua" : "starter";
    PackBundle(TestContent({{"scenes/" + scene + ".json", R"({"SlotCrossfadeEffectStopper": {}})"}}),
               FileOf(bundle));
  }

  // The next run of the same player.
  void Start() {
    game.reset();
    game = std::make_unique<app::TestRun>(folder, *server);
    auto& settings =
        *World().assets.Find<framework::AssetBundleManagerSettings>("AssetBundleManagerSettings");
    settings.SetAssetsUrl(server->Url() + "/");
    UseSceneFiles(World());
    ui::AddWindowsToScenes(World());
    World().screen = {160, 90};  // is captured when a scene ends, which takes a second for a whole one
    World().scenes.Load("Start");
  }
  TestWorld& World() const { return game->world; }

  bool IsIn(const std::string& scene) const {
    const SceneObject* const found = World().scenes.Find(scene);
    if (!found || World().scenes.Loaded().size() > 1) return false;
    const auto lobby = found->Find<LobbyController>();
    return !lobby || (lobby->IsShowed() && !IsLocked());
  }
  bool IsLocked() const {
    const SceneObject* const touched = Touches::WhatIsAt(World().screen / 2);
    return touched && touched->name == "ScreenLock";
  }
  bool Arrives(const std::string& scene) const {
    return Happens([&] { return IsIn(scene); });
  }
  bool Happens(const std::function<bool()>& test) const {
    for (const double end = World().Now().real + 60; World().Now().real < end; World().Step(0.1))
      if (test()) return true;
    return false;
  }
  // Somebody who has played before, and so comes into the lobby.
  void StartAsOldPlayer() {
    game = std::make_unique<app::TestRun>(folder, *server);
    app::ServiceProvider::Initialize();
    ASSERT_TRUE(game->IsReadyWithin(60));
    server->Switch("set exp 100");
    Start();
  }

  LobbyItem& Tile(const std::string& slot) const {
    for (const auto& tile : World().Root().FindAll<LobbyItem>())
      if (tile->GetSlotName() == slot) return *tile;
    throw std::runtime_error("There is no tile of " + slot);
  }
  static void Tap(const LobbyItem& tile) { tile.Owner().Get<TouchItem>()->Click(); }
};

// Whatever the server does to a new player: once that is over, they have something to play.
TEST_F(LobbyTest, TroublesAtTheStartOnlyTakeTime) {
  for (const std::string trouble : {"fail * 500", "break slot.slots", "hang systemCommands.startScreen",
                                    "fail manifest 500", "break bundle", "hang bundle"}) {
    SCOPED_TRACE(trouble);
    std::filesystem::remove_all(folder + "/players");
    server->Switch(trouble);
    Start();
    World().Pass(15);
    server->Switch("ok");
    EXPECT_TRUE(
        Happens([&] { return IsIn("Starter") || (IsIn("Lobby") && World().Root().Find<LobbyItem>()); }));
    World().TakeErrors();
  }
}

TEST_F(LobbyTest, BundlesThatCantBeReadOnlyTakeTime) {
  struct Damage {
    const char* name;
    std::function<void(const std::string& file)> damage;
  };
  const std::vector<Damage> damages{
      {"missing", [](const auto& file) { std::filesystem::remove(file); }},
      {"cut off", [](const auto& file) { std::filesystem::resize_file(file, 100); }},
      {"damaged", [](const auto& file) {
         std::ofstream(file, std::ios::in | std::ios::out).seekp(40) << "nonsense instead of content";
       }}};
  for (const std::string bundle : {"starter", "lobby"})
    for (const auto& [name, damage] : damages) {
      SCOPED_TRACE(bundle + " is " + name);
      std::filesystem::remove_all(folder + "/players");
      std::filesystem::copy_file(FileOf(bundle), folder + "/sound");
      server->Switch("hang bundle");
      Start();
      World().Pass(5);  // by now the game knows what the bundle should be
      damage(FileOf(bundle));
      server->Switch("ok");
      World().Pass(15);
      std::filesystem::rename(folder + "/sound", FileOf(bundle));
      EXPECT_TRUE(
          Happens([&] { return IsIn("Starter") || (IsIn("Lobby") && World().Root().Find<LobbyItem>()); }));
      World().TakeErrors();
    }
}

TEST_F(LobbyTest, ASlotIsDownloadedAndOpensByItself) {
  StartAsOldPlayer();
  ASSERT_TRUE(Arrives("Lobby"));
  EXPECT_EQ(Tile("Starter").buttons->State(), LobbyItemButtons::States::Idle);
  ASSERT_EQ(Tile("Aqua").buttons->State(), LobbyItemButtons::States::Download);
  Tap(Tile("Aqua"));
  EXPECT_TRUE(Arrives("Aqua"));
}

TEST_F(LobbyTest, ASlotThatHasOpenedShowsIt) {
  StartAsOldPlayer();
  PlayLockAnimationData::Add("Aqua");
  ASSERT_TRUE(Arrives("Lobby"));
  EXPECT_FALSE(PlayLockAnimationData::Contains("Aqua"));
  EXPECT_EQ(Tile("Aqua").buttons->State(), LobbyItemButtons::States::Lock);
  World().Pass(1.5);
  EXPECT_EQ(Tile("Aqua").buttons->State(), LobbyItemButtons::States::Download);
}

// Its bundle is on the device, but can't be read.
TEST_F(LobbyTest, ASlotThatCantBeLoadedLeavesTheLobbyUsable) {
  StartAsOldPlayer();
  ASSERT_TRUE(Arrives("Lobby"));
  Tile("Starter").sceneLoader->bundleName = "nowhere";
  Tap(Tile("Starter"));
  Tap(Tile("Starter"));
  EXPECT_TRUE(Arrives("Lobby"));
  EXPECT_TRUE(World().TakeErrors().contains("Bundle for scene Starter is not found"));
  Tile("Starter").sceneLoader->bundleName = "starter";
  Tap(Tile("Starter"));
  EXPECT_TRUE(Arrives("Starter"));
}

}  // namespace
}  // namespace lobby
