#include "engine/Bench.h"
#include "slot_machine/machine/TestMachine.h"

namespace slot_machine {
namespace {

// A spin waits for its reply while a plug-in's steps play.
struct WaitingMachine {
  engine::World world;
  TestMachine& machine = world.Root().AddChild("machine").Add<TestMachine>();

  WaitingMachine() {
    machine.Spin(false);
    world.Step(0.01);
    const auto steps = std::make_shared<app::SpinAnimationInARow>();
    steps->AppendAction(std::make_shared<app::EmptyAnimation>(1e9));
    machine.Enqueue(steps);
    for (int i = 0; i < 10; ++i) world.Step(0.01);
  }
};

MEASURE(FrameOfAWaitingMachine, 1) {
  WaitingMachine waiting;
  return engine::Limit([&] { waiting.world.Step(0.01); }, 1e-6);
}

MEASURE(AllocationsOfAWaitingMachine, 0) {
  WaitingMachine waiting;
  return engine::Allocations([&] {
    for (int i = 0; i < 1000; ++i) waiting.world.Step(0.01);
  });
}

}  // namespace
}  // namespace slot_machine
