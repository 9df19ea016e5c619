/*
 * Measures the time and the allocations of a frame while the reels of the Starter slot turn.
 * TurningSlot builds server, world and scene and starts a spin that outlasts the measurement; the
 * benchmarks then only step the world.
 */
#include "backend/Server.h"
#include "engine/Bench.h"
#include "engine/World.h"
#include "engine/content/SceneFiles.h"
#include "engine/platform/Bundle.h"
#include "engine/platform/Http.h"
#include "framework/backend/NetworkServiceSettings.h"
#include "slot_machine/display/SlotDisplay.h"
#include "slot_machine/machine/SlotMachineDriver.h"

namespace themes::starter {
namespace {

// The whole game while the first slot's reels turn, without its picture.
struct TurningSlot {
  backend::Server server;
  engine::World world;

  // The folders must be mounted before assets are looked up, and the server's address set before
  // the scene that needs it is loaded.
  TurningSlot() {
    engine::Http::UseGameTime(true);
    world.log.output = nullptr;
    world.assets.Mount("", engine::OpenFolder("content"));
    world.assets.Mount("starter", engine::OpenFolder("content/bundles/starter"));
    // Celebrations come in a bundle, too.
    world.assets.Find<engine::SceneObject>("wins/emotions")->SetActive(false);
    engine::UseSceneFiles(world);
    world.assets.Find<framework::NetworkServiceSettings>("NetworkServiceSettings")
        ->SetServerUrl(server.Url());
    world.scenes.Load("Starter");
    Pass(10);
    // Must be set before the spin, so that the reels don't stop while frames are measured.
    world.Root().Find<slot_machine::SlotMachineReels>()->spinDuration = 1e6f;
    world.Root().Find<slot_machine::SlotDisplay>()->Spin();
    Pass(10);
    // Standing reels would give figures that look fine but mean nothing.
    if (!world.Root().Find<slot_machine::SlotMachineReels>()->InProgress())
      throw std::runtime_error("The reels don't turn");
  }
  // Goes by game time in frames of 1/60 s, so it may end up to a frame late.
  void Pass(double seconds) {
    for (const double end = world.Now().game + seconds; world.Now().game < end;) world.Step(1. / 60);
  }
};

MEASURE(FrameOfTurningSlot, 1) {
  // Made outside the measured function, so that loading doesn't count.
  TurningSlot slot;
  return engine::Limit([&] { slot.world.Step(1. / 60); }, 2e-4);
}

MEASURE(AllocationsOfTurningSlot, 0) {
  TurningSlot slot;
  return engine::Allocations([&] {
    for (int i = 0; i < 100; ++i) slot.world.Step(1. / 60);
  });
}

}  // namespace
}  // namespace themes::starter
