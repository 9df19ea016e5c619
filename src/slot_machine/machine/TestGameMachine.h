#pragma once

#include "TestMachine.h"
#include "app/services/TestGame.h"

namespace slot_machine {

// A machine without graphics at the Starter slot of a TestGame: the game's server answers it.
class TestGameMachine : public TestMachine {
 public:
  void OnStart() override { UpdateConfiguration(); }
  void UpdateConfiguration() override {
    _serverCommands.GetSlotConfiguration(
        "Starter", nullptr, true, [this](bool, const auto& result) { Open(result); },
        [](const std::string& error) { ADD_FAILURE() << error; });
  }
  std::shared_ptr<app::ISpinAction> Spin(bool) override { return MakeSpin(MakeParameters()); }
  DESCRIBE(TestGameMachine, (TestMachine))

 private:
  Parameters MakeParameters() {
    return std::make_shared<SlotMachineSpinParameters>(this, &_serverCommands, IsFreeSpin());
  }
  void Open(const std::shared_ptr<app::SlotConfigurationResult>& result) {
    SetConfiguration(result);
    ValidateBet();
    ApplyConfigActions(*result, MakeParameters());
  }

  SlotGameCommandsBackendInterface _serverCommands{*app::ServiceProvider::serverConnection};
};

}  // namespace slot_machine
