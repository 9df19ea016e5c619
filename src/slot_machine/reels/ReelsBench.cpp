/*
 * Measures a frame of turning reels, once by its time and once by its allocations. Both build
 * their reels outside the measured lambda, so the set-up doesn't count.
 */
#include "TestReels.h"
#include "engine/Bench.h"

namespace slot_machine {
namespace {

// The reels of the first slot at full speed, waiting for their result.
struct TurningReels {
  engine::World world;
  ReelsMachine& machine = ReelsMachine::Make(world);

  TurningReels() {
    const std::vector<int> ids{1, 2, 3, 4, 5, 6, 7, 8, 9, 100, 200};
    world.log.output = nullptr;
    machine.SetupStrips(ids, 40);
    world.Step(0.01);
    machine.reels->SetupState(machine.ChooseMap(ids));
    machine.Turn(machine.CreateSpinRequest());
    // 300 steps of 1/60 make five seconds, in which the reels leave their start behind.
    for (int i = 0; i < 300; ++i) world.Step(1. / 60);
  }
};

MEASURE(FrameOfTurningReels, 1) {
  TurningReels turning;
  return engine::Limit([&] { turning.world.Step(1. / 60); }, 2e-4);
}

MEASURE(AllocationsOfTurningReels, 0) {
  TurningReels turning;
  return engine::Allocations([&] {
    for (int i = 0; i < 100; ++i) turning.world.Step(1. / 60);
  });
}

}  // namespace
}  // namespace slot_machine
