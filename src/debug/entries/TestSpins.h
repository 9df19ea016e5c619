#pragma once

#include <memory>

#include "debug/TestersMenu.h"
#include "slot_machine/actions/SlotGameCommandsBackendInterface.h"

namespace debug {

// Answers a spin in the server's place, at once and always alike. What the slot's reels and lines don't have
// is replaced by what they have.
class SlotGameTestCommand : public slot_machine::SlotGameCommandsBackendInterface {
 public:
  explicit SlotGameTestCommand(engine::Ref<slot_machine::SlotMachineDriver> machine);
  void SlotMakeSpin(const Spin& spin, OnSpin onSuccess, OnError onError) override;

 protected:
  virtual framework::JsonObject FillData();
  virtual framework::JsonObject FillExtra();

 private:
  framework::JsonObject FillMap();
  framework::JsonArray FillSequences();

  engine::Ref<slot_machine::SlotMachineDriver> _machine;
};

// Lets the machine spin once more, with this answer.
void MakeTestSpin(slot_machine::SlotMachineDriver& machine, std::shared_ptr<SlotGameTestCommand> answer);

}  // namespace debug
