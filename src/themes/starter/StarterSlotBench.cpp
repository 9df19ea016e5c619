#include "app/player/UserServices.h"
#include "backend/Server.h"
#include "engine/Bench.h"
#include "engine/World.h"
#include "engine/content/SceneFiles.h"
#include "engine/platform/Bundle.h"
#include "engine/platform/Http.h"
#include "framework/backend/NetworkServiceSettings.h"
#include "lobby/hud/MainUI.h"
#include "lobby/hud/SpinButton.h"
#include "lobby/hud/TestDisplay.h"
#include "slot_machine/machine/SlotMachineDriver.h"

namespace themes::starter {
namespace {

// The whole game at the first slot, without its picture.
struct OpenSlot {
  backend::Server server;
  engine::World world;

  OpenSlot() {
    engine::Http::UseGameTime(true);
    lobby::OfferDisplay(server);
    world.log.output = nullptr;
    world.assets.Mount("", engine::OpenFolder("content"));
    engine::UseSceneFiles(world);
    world.assets.Find<framework::NetworkServiceSettings>("NetworkServiceSettings")
        ->SetServerUrl(server.Url());
    world.scenes.Load("Starter");
    Pass(10);
  }
  void Pass(double seconds) {
    for (const double end = world.Now().game + seconds; world.Now().game < end;) world.Step(1. / 60);
  }
};

// The same while its reels turn.
struct TurningSlot : OpenSlot {
  TurningSlot() {
    world.Root().Find<slot_machine::SlotMachineReels>()->spinDuration = 1e6f;
    world.Root().Find<lobby::SpinButton>()->Owner().Get<engine::TouchItem>()->Click();
    Pass(10);
    if (!world.Root().Find<slot_machine::SlotMachineReels>()->InProgress())
      throw std::runtime_error("The reels don't turn");
  }
};

MEASURE(FrameOfTurningSlot, 1) {
  TurningSlot slot;
  return engine::Limit([&] { slot.world.Step(1. / 60); }, 2e-4);
}

MEASURE(AllocationsOfTurningSlot, 0) {
  TurningSlot slot;
  return engine::Allocations([&] {
    for (int i = 0; i < 100; ++i) slot.world.Step(1. / 60);
  });
}

MEASURE(AllocationsOfRestingSlot, 0) {
  OpenSlot slot;
  return engine::Allocations([&] {
    for (int i = 0; i < 100; ++i) slot.world.Step(1. / 60);
  });
}

// The balance and the win run to new numbers all the time.
MEASURE(FrameOfCountingDisplay, 1) {
  OpenSlot slot;
  auto& display = *slot.world.Root().Find<lobby::MainUI>();
  return engine::Limit(
      [&] {
        app::ServiceProvider::userServices->IncreaseMoney(1'000'000);
        display.SetWin(display.Win() + 1'000'000);
        for (int frame = 0; frame < 50; ++frame) slot.world.Step(1. / 60);
      },
      50 * 2e-4);
}

}  // namespace
}  // namespace themes::starter
