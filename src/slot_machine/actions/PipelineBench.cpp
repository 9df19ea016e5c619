#include "app/slot/Actions.h"
#include "app/slot/SpinAnimationInARow.h"
#include "engine/Bench.h"
#include "slot_machine/machine/TestMachine.h"

namespace slot_machine {
namespace {

// A machine at rest but for a plug-in's steps.
struct WaitingMachine {
  engine::World world;
  TestMachine& machine = TestMachine::Make(world);

  WaitingMachine() {
    world.log.output = nullptr;
    for (int i = 0; i < 100; ++i) world.Step(0.1);  // until all is done that opens a slot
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
