#include <malloc.h>
#include <unistd.h>

#include <filesystem>

#include "LobbyController.h"
#include "LobbyItemsController.h"
#include "app/player/User.h"
#include "backend/Server.h"
#include "engine/Bench.h"
#include "engine/World.h"
#include "engine/content/SceneFiles.h"
#include "engine/platform/Bundle.h"
#include "engine/platform/Http.h"
#include "engine/touch/ScrollArea.h"
#include "engine/touch/TouchItem.h"
#include "engine/touch/Touches.h"
#include "framework/backend/NetworkServiceSettings.h"
#include "framework/bundles/AssetBundleManagerSettings.h"
#include "ui/windows/WindowClasses.h"

namespace lobby {
namespace {

using namespace engine;

// The game with a player who has been there before, in the lobby.
struct OpenLobby {
  const std::string folder =
      std::filesystem::temp_directory_path() / ("LobbyBench." + std::to_string(getpid()));
  backend::Server server{{.bundles = "build/play/bundles"}};
  World world;

  explicit OpenLobby(const std::vector<std::string>& events = {}) {
    for (const std::string& event : events) server.Switch("set events." + event + " 86400");
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder);
    Http::UseGameTime(true);
    world.folder = folder;
    world.log.output = nullptr;
    world.assets.Mount("", OpenFolder("content"));
    world.assets.Find<framework::NetworkServiceSettings>("NetworkServiceSettings")
        ->SetServerUrl(server.Url());
    world.assets.Find<framework::AssetBundleManagerSettings>("AssetBundleManagerSettings")
        ->SetAssetsUrl(server.Url() + "/");
    UseSceneFiles(world);
    ui::AddWindowsToScenes(world);
    app::ServiceProvider::Initialize();
    WaitFor("the services", [] { return app::ServiceProvider::IsInitialized(); });
    app::User::UserData();
    server.Switch("set level 3");
    app::ServiceProvider::userServices->RefreshUserData();
    WaitFor("the level", [] { return app::User::UserData()->level == 3; });
    world.scenes.Load("Start");
    WaitFor("the lobby", [&] { return IsIn("Lobby"); });
  }
  ~OpenLobby() {
    world.Quit();
    std::filesystem::remove_all(folder);
  }

  template <class Condition>
  void WaitFor(const std::string& what, const Condition& condition) {
    for (const double end = world.Now().game + 60; !condition(); world.Step(1. / 60))
      if (world.Now().game > end) throw std::runtime_error("Nothing brings " + what);
  }
  bool IsIn(const std::string& scene) const {
    const SceneObject* const touched = Touches::WhatIsAt(world.screen / 2);
    return world.scenes.Find(scene) && world.scenes.Loaded().size() == 1 &&
           (!touched || (touched->name != "ScreenLock" && touched->name != "Cover"));
  }
  Ref<LobbyItem> Tile(const std::string& slot) {
    for (const auto& tile : world.Root().FindAll<LobbyItem>())
      if (tile->GetSlotName() == slot) return tile;
    throw std::runtime_error("There is no tile of " + slot);
  }
};

struct ScrolledLobby : OpenLobby {
  Ref<ScrollArea> row = world.Root().Find<ScrollArea>();
  float value = 0;

  ScrolledLobby() {
    std::vector<app::SlotAvailabilityInfo> slots(60, *app::User::Slots().GetSlotInfo("Starter"));
    world.Root().Find<LobbyItemsController>()->ShowItems(slots);
    for (int i = 0; i < 1000; ++i) Step();  // until all that moves there has found its room
  }
  void Step() {
    value = value > 0.99f ? 0 : value + 0.001f;
    row->SetValue(value);
    world.Step(1. / 60);
  }
};

MEASURE(FrameOfScrollingLobby, 1) {
  ScrolledLobby lobby;
  return Limit([&] { lobby.Step(); }, 0.0003);
}

MEASURE(AllocationsOfScrollingLobby, 0) {
  ScrolledLobby lobby;
  return Allocations([&] {
    for (int i = 0; i < 100; ++i) lobby.Step();
  });
}

// On a day with many events.
struct LobbyWithEvents : OpenLobby {
  LobbyWithEvents()
      : OpenLobby({"challenge", "journey", "giveaway", "treasureHunt", "cardPick", "duel", "holiday",
                   "garden", "endlessSale", "discount"}) {
    WaitFor("the events", [&] { return world.Root().FindNamed("eventDiscount"); });
    for (int i = 0; i < 3600; ++i) world.Step(1. / 60);  // until each has had its turn
  }
};

MEASURE(FrameOfLobbyWithEvents, 1) {
  LobbyWithEvents lobby;
  return Limit([&] { lobby.world.Step(1. / 60); }, 0.0003);
}
MEASURE(FrameOfSlotWithEvents, 1) {
  LobbyWithEvents game;
  game.Tile("Starter")->Owner().Get<TouchItem>()->Click();
  game.WaitFor("the slot", [&] { return game.IsIn("Starter"); });
  for (int i = 0; i < 600; ++i) game.world.Step(1. / 60);
  return Limit([&] { game.world.Step(1. / 60); }, 0.0003);
}

// In megabytes, against what it was after the tenth visit.
MEASURE(MemoryAfterAHundredVisits, 1.05) {
  OpenLobby game;
  double atFirst = 0;
  const auto used = [] { return double(mallinfo2().uordblks) / (1 << 20); };
  for (int visit = 1; visit <= 100; ++visit) {
    game.Tile("Starter")->Owner().Get<TouchItem>()->Click();
    game.WaitFor("the slot", [&] { return game.IsIn("Starter"); });
    game.world.Root().FindNamed("Back")->Get<TouchItem>()->Click();
    game.WaitFor("the lobby again", [&] { return game.IsIn("Lobby"); });
    if (visit == 10) atFirst = used();
  }
  return {used(), atFirst, "MB"};
}

}  // namespace
}  // namespace lobby
