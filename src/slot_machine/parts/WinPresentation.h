#pragma once

#include "slot_machine/machine/SlotMachineDriver.h"

namespace slot_machine {

// Shows the lines that a spin has won: all of them in their turn, and then one by one while the machine has
// nothing else to do.
class WinPresentation {
 public:
  explicit WinPresentation(SlotMachineDriver& machine) : _machine(machine), _queue(machine) {}

  void Enqueue(const std::shared_ptr<app::ISlotMachineSpinParameters>& spin);
  bool ShowsAll() const { return _all && _all->InProgress(); }
  bool StopAll();  // false when there was nothing to stop
  void SkipAll();  // also when their turn is yet to come

  bool ShowsOneByOne() const { return _oneByOne && _oneByOne->InProgress(); }
  void ShowOneByOne();
  void StopOneByOne();

 private:
  std::shared_ptr<app::IAction> Celebrate(const app::ISlotMachineSpinParameters& spin) const;

  SlotMachineDriver& _machine;
  ActionQueue _queue;
  std::shared_ptr<app::IStoppableAction> _all;
  std::shared_ptr<app::IStoppableAction> _oneByOne;
};

}  // namespace slot_machine
