#pragma once

#include "TestMachine.h"
#include "app/services/TestGame.h"

namespace slot_machine {

// The machine at the Starter slot of a TestGame: the game's server answers it.
class TestGameMachine : public TestMachine {
 public:
  static TestGameMachine& Make(engine::World& world,
                               const std::function<void(TestGameMachine&)>& setUp = nullptr) {
    return TestMachine::Make<TestGameMachine>(world, setUp);
  }
  engine::Ref<app::ISlotGameCommands> GetSlotGameInterface() override {
    return SlotMachineDriver::GetSlotGameInterface();
  }
  engine::Task<> Init() override { return SlotMachineDriver::Init(); }
  bool PlaysForCoins() const override { return true; }
  DESCRIBE(TestGameMachine, (TestMachine))
};

}  // namespace slot_machine
