/*
 * Brings a whole game up to its lobby, so that a measurement can begin at once. The constructor
 * points a world at its own local server, waits for the services, raises the player to level 3 and
 * loads the start scene; when it returns, the lobby is open and nothing covers its middle. After
 * that the caller steps the world, with WaitFor where only the result matters and with WaitOf
 * where the time does.
 */
#pragma once

#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <filesystem>

#include "LobbyController.h"
#include "app/player/User.h"
#include "app/services/Projects.h"
#include "backend/Server.h"
#include "engine/World.h"
#include "engine/content/SceneFiles.h"
#include "engine/platform/Http.h"
#include "engine/touch/Touches.h"
#include "framework/backend/NetworkServiceSettings.h"
#include "framework/bundles/AssetBundleManagerSettings.h"
#include "ui/windows/WindowClasses.h"

namespace lobby {

// For measurements: the game with a player who has been there before, in the lobby.
struct OpenLobby {
  // The process id keeps measurements that run side by side out of each other's files.
  const std::string folder =
      std::filesystem::temp_directory_path() / ("LobbyBench." + std::to_string(getpid()));
  backend::Server server;
  engine::World world;

  explicit OpenLobby(const std::vector<std::string>& events = {}, const std::string& project = "velmora")
      : server({.bundles = "build/play/bundles", .project = backend::ReadProject(project)}) {
    for (const std::string& event : events) server.Switch("set events." + event + " 86400");
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder);
    engine::Http::UseGameTime(true);
    world.folder = folder;
    world.log.output = nullptr;
    world.assets.Mount("", app::OpenContent(project));
    world.assets.Find<framework::NetworkServiceSettings>("NetworkServiceSettings")
        ->SetServerUrl(server.Url());
    world.assets.Find<framework::AssetBundleManagerSettings>("AssetBundleManagerSettings")
        ->SetAssetsUrl(server.Url() + "/");
    engine::UseSceneFiles(world);
    ui::AddWindowsToScenes(world);
    app::ServiceProvider::Initialize();
    WaitFor("the services", [] { return app::ServiceProvider::IsInitialized(); });
    app::User::UserData();
    server.Switch("set level 3");
    app::ServiceProvider::userServices->RefreshUserData();
    // The level must have arrived before the start scene is loaded, so that the lobby opens for a
    // player of level 3.
    WaitFor("the level", [] { return app::User::UserData()->level == 3; });
    world.scenes.Load("Start");
    WaitFor("the lobby", [&] { return IsIn(LobbyName()); });
  }
  ~OpenLobby() {
    // The world quits first, while its folder still exists.
    world.Quit();
    std::filesystem::remove_all(folder);
  }

  template <class Condition>
  void WaitFor(const std::string& what, const Condition& condition) {
    // Counts game time, not the clock on the wall: about 3600 steps of 1/60 before it throws.
    for (const double end = world.Now().game + 60; !condition(); world.Step(1. / 60))
      if (world.Now().game > end) throw std::runtime_error("Nothing brings " + what);
  }
  // Seconds that the player waits: in frames, and longer where one of them takes longer.
  template <class Condition>
  double WaitOf(const Condition& condition) {
    using namespace std::chrono;
    // A frame done in 5 ms still counts as 1/60 of a second, one that takes 50 ms counts as 50 ms.
    // After ten seconds it gives up without an error, so a result of 10 or more can mean that the
    // condition never came.
    constexpr double frame = 1. / 60, patience = 10;
    double waited = 0;
    while (!condition() && waited < patience) {
      const auto begin = steady_clock::now();
      world.Step(frame);
      waited += std::max(frame, duration<double>(steady_clock::now() - begin).count());
    }
    return waited;
  }
  static std::string LobbyName() { return app::LobbyOf(app::CurrentProject()).name; }
  bool IsIn(const std::string& scene) const {
    const engine::SceneObject* const touched = engine::Touches::WhatIsAt(world.screen / 2);
    return world.scenes.Find(scene) && world.scenes.Loaded().size() == 1 &&
           (!touched || (touched->name != "ScreenLock" && touched->name != "Cover"));
  }
  engine::Ref<LobbyItem> Tile(const std::string& slot) {
    for (const auto& tile : world.Root().FindAll<LobbyItem>())
      if (tile->GetSlotName() == slot) return tile;
    throw std::runtime_error("There is no tile of " + slot);
  }
};

}  // namespace lobby
