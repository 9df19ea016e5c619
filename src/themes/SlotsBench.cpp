/*
 * Measures how long the slots take to open, how long a frame takes and how much frames allocate
 * while the reels turn or rest. OpenSlot starts a backend and a world of its own, loads the scene
 * and times that in its constructor, so a measure gets a game that has already settled. Worst
 * opens the slots one after another and keeps the largest figure. The measures of turning reels
 * call TurnReels first, so that only steady frames are counted.
 */
#include <algorithm>
#include <chrono>

#include "app/player/UserServices.h"
#include "app/slot_list/SlotGameSlotsInfo.h"
#include "backend/Server.h"
#include "engine/Bench.h"
#include "engine/World.h"
#include "engine/content/SceneFiles.h"
#include "engine/platform/Http.h"
#include "engine/touch/TouchItem.h"
#include "framework/backend/NetworkServiceSettings.h"
#include "lobby/hud/MainUI.h"
#include "lobby/hud/TestDisplay.h"
#include "slot_machine/machine/SlotMachineDriver.h"

namespace themes {
namespace {

// The whole game at one slot, without its picture.
struct OpenSlot {
  // The world is declared after the server and so destroyed before it, which means the server
  // outlives the game that talks to it.
  backend::Server server;
  engine::World world;
  double secondsToOpen = 0;

  explicit OpenSlot(const app::SlotInfo& slot) {
    server.Switch("set exp 100000000");
    server.Switch(R"(set vipRoom {"isOpen":true})");
    lobby::OfferDisplay(server);
    engine::Http::UseGameTime(true);
    world.log.output = nullptr;
    world.assets.Mount("", engine::OpenFolder("content"));
    world.assets.Mount(slot.bundleName, engine::OpenFolder("content/bundles/" + slot.bundleName));
    engine::UseSceneFiles(world);
    world.assets.Find<framework::NetworkServiceSettings>("NetworkServiceSettings")
        ->SetServerUrl(server.Url());
    using Clock = std::chrono::steady_clock;
    // The clock covers only the loading of the scene and its first step. Mounting the folders
    // comes before it and settling after it.
    const auto start = Clock::now();
    world.scenes.Load(slot.sceneName);
    world.Step(1. / 60);
    secondsToOpen = std::chrono::duration<double>(Clock::now() - start).count();
    Pass(10);
    if (const auto firstOfferedBet = world.Root().FindNamed("Bet1"))
      firstOfferedBet->Get<engine::TouchItem>()->Click();
  }
  void TurnReels() {
    if (const auto* bet = world.Root().FindNamed("Bet1"))
      bet->Get<engine::TouchItem>()->Click();  // for a jackpot
    const auto machine = world.Root().Find<slot_machine::SlotMachineDriver>();
    // A duration this long keeps the reels from stopping during the minute below and the frames
    // measured afterwards.
    machine->CurrentReels()->spinDuration = 1e6f;
    machine->Spin(false);
    Pass(60);  // until what swims by behind the reels has room for all that there ever is
    if (!machine->CurrentReels()->InProgress())
      throw std::runtime_error("The reels of " + world.scenes.Active().name + " don't turn");
  }
  void Pass(double seconds) {
    // Runs by the game's clock, not by real time: where that clock keeps pace with the steps, ten
    // seconds are about 600 of them.
    for (const double end = world.Now().game + seconds; world.Now().game < end;) world.Step(1. / 60);
  }
};

// The list is returned by value, so it outlasts the world that was needed to load it.
std::vector<app::SlotInfo> AllSlots() {
  engine::World world;
  world.assets.Mount("", engine::OpenFolder("content"));
  return app::SlotGameSlotsInfo::Current().slotsInfo;
}

// Of all slots the one that is worst.
template <class Measure>
engine::Figure Worst(const Measure& measure) {
  engine::Figure worst{0, 1, ""};
  for (const auto& info : AllSlots()) {
    OpenSlot slot(info);
    const auto figure = measure(slot);
    // While worst has no unit yet, the next figure replaces it whatever its size. After 0.2 s and
    // 0.4 s, a figure of 0.3 s changes nothing.
    if (worst.unit.empty() || figure.ours > worst.ours) worst = figure;
  }
  return worst;
}

MEASURE(SlotOpens, 1) {
  return Worst([](OpenSlot& slot) { return engine::Figure{slot.secondsToOpen, 0.5, "s"}; });
}

MEASURE(FrameOfTurningSlot, 1) {
  return Worst([](OpenSlot& slot) {
    slot.TurnReels();
    return engine::Limit([&] { slot.world.Step(1. / 60); }, 3e-4);
  });
}

MEASURE(AllocationsOfTurningSlot, 0) {
  return Worst([](OpenSlot& slot) {
    slot.TurnReels();
    return engine::Allocations([&] {
      // A hundred frames are counted together, so even an allocation that happens only now and
      // then shows up.
      for (int i = 0; i < 100; ++i) slot.world.Step(1. / 60);
    });
  });
}

MEASURE(AllocationsOfRestingSlot, 0) {
  return Worst([](OpenSlot& slot) {
    slot.Pass(60);
    return engine::Allocations([&] {
      for (int i = 0; i < 100; ++i) slot.world.Step(1. / 60);
    });
  });
}

// The balance and the win run to new numbers all the time.
MEASURE(FrameOfCountingDisplay, 1) {
  OpenSlot slot(AllSlots().front());
  auto& display = *slot.world.Root().Find<lobby::MainUI>();
  constexpr int frames = 50;
  // Each run sets new targets a million higher, so the numbers have somewhere to run in every
  // measurement.
  const auto count = [&] {
    app::ServiceProvider::userServices->IncreaseMoney(1'000'000);
    display.SetWin(display.Win() + 1'000'000);
    for (int frame = 0; frame < frames; ++frame) slot.world.Step(1. / 60);
  };
  // The limit is for all frames of one run: 50 * 3e-4 = 0.015, as much for each frame as turning
  // reels get.
  return engine::Limit(count, frames * 3e-4);
}

}  // namespace
}  // namespace themes
