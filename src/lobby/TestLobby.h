/*
 * Gives each test a folder, a server and a game of its own. SetUp packs the bundles and starts the
 * server; the game begins only when the test calls Start or StartAsOldPlayer. Runs of one test
 * share the folder and the server, so what the player has reached and saved carries over from one
 * to the next. The waiting helpers step the world themselves, as time stands still otherwise.
 */
#pragma once

#include <filesystem>
#include <memory>

#include "LobbyController.h"
#include "app/player/User.h"
#include "app/services/TestGame.h"
#include "engine/content/SceneFiles.h"
#include "engine/content/TestContent.h"
#include "engine/touch/TouchItem.h"
#include "engine/touch/Touches.h"
#include "framework/bundles/AssetBundleManagerSettings.h"
#include "ui/windows/WindowClasses.h"

namespace lobby {

// The game's start and its lobby, on a server that may have troubles. The slots are empty scenes.
struct TestLobby : testing::Test {
  const std::string folder = testing::TempDir() + "TestLobby." + std::to_string(getpid());
  const std::string bundles = folder + "/offered";
  std::unique_ptr<backend::Server> server;
  // Declared after the server it uses, so it is destroyed before it.
  std::unique_ptr<app::TestRun> game;

  void SetUp() override {
    std::filesystem::create_directories(bundles);
    for (const std::string name : {"hud", "lobby", "starter", "aqua"}) Offer(name);
    server = std::make_unique<backend::Server>(backend::Options{.bundles = bundles});
  }
  void TearDown() override {
    // The game ends before the folder that it works in is removed.
    game.reset();
    std::filesystem::remove_all(folder);
  }

  std::string FileOf(const std::string& bundle) const { return bundles + "/" + bundle + ".bundle"; }
  void Offer(const std::string& bundle) const {
    // The lobby and the hud are the real content; a slot is just a scene with what ends the
    // crossfade.
    if (bundle == "hud" || bundle == "lobby")
      return engine::PackBundle(*engine::OpenFolder("content/bundles/" + bundle), FileOf(bundle));
    const std::string scene = bundle == "aqua" ? "aqua" : "starter";
    engine::PackBundle(
        engine::TestContent({{"scenes/" + scene + ".json", R"({"SlotCrossfadeEffectStopper": {}})"}}),
        FileOf(bundle));
  }

  // The next run of the same player.
  void Start() {
    // The old run must be over before the new one is made in the same folder; the assignment alone
    // would build the new one first.
    game.reset();
    game = std::make_unique<app::TestRun>(folder, *server);
    auto& settings =
        *World().assets.Find<framework::AssetBundleManagerSettings>("AssetBundleManagerSettings");
    settings.SetAssetsUrl(server->Url() + "/");
    engine::UseSceneFiles(World());
    ui::AddWindowsToScenes(World());
    World().screen = {16, 9};  // is captured when a scene ends, which takes a second for a whole one
    World().scenes.Load("Start");
  }
  engine::TestWorld& World() const { return game->world; }

  bool IsIn(const std::string& scene) const {
    const engine::SceneObject* const found = World().scenes.Find(scene);
    // Two loaded scenes mean that the change from one to the other is still going on.
    if (!found || World().scenes.Loaded().size() > 1) return false;
    const auto lobby = found->Find<LobbyController>();
    // A lobby must also be shown and unlocked; for another scene it is enough to be the only one.
    return !lobby || (lobby->IsShowed() && !IsLocked());
  }
  bool IsLocked() const {
    const engine::SceneObject* const touched = engine::Touches::WhatIsAt(World().screen / 2);
    return touched && touched->name == "ScreenLock";
  }
  bool Arrives(const std::string& scene) const {
    return Happens([&] { return IsIn(scene); });
  }
  bool Happens(const std::function<bool()>& test) const {
    // Tests before it steps, so what is already true costs no time. What holds for less than a
    // step of 0.1 may be missed.
    for (const double end = World().Now().real + 60; World().Now().real < end; World().Step(0.1))
      if (test()) return true;
    return false;
  }
  // Somebody who has played before, and so comes into the lobby.
  void StartAsOldPlayer() {
    // The first run only makes the player known to the server. The experience is set after that,
    // and the second run finds it.
    game = std::make_unique<app::TestRun>(folder, *server);
    app::ServiceProvider::Initialize();
    ASSERT_TRUE(game->IsReadyWithin(60));
    server->Switch("set exp 100");
    Start();
  }

  // The reference is good as long as the tile lives, so ask again after the row may have been
  // rebuilt.
  LobbyItem& Tile(const std::string& slot) const {
    for (const auto& tile : World().Root().FindAll<LobbyItem>())
      if (tile->GetSlotName() == slot) return *tile;
    throw std::runtime_error("There is no tile of " + slot);
  }
  static void Tap(const LobbyItem& tile) { tile.Owner().Get<engine::TouchItem>()->Click(); }
};

}  // namespace lobby
