#pragma once

#include "slot_machine/machine/SlotMachineDriver.h"

namespace slot_machine {

// Knows which of a machine's sets of reels is shown: the usual one, that of its free spins, or one of a
// theme's.
class ReelSets {
 public:
  explicit ReelSets(SlotMachineDriver& machine) : _machine(machine) {}

  const engine::Ref<SlotMachineReels>& Current() const { return _current ? _current : Get(false); }
  const engine::Ref<SlotMachineReels>& Get(bool ofFreeSpins) const;
  // Both return false when that set is shown already. SwitchFor puts the strips on a new set.
  bool Switch(const engine::Ref<SlotMachineReels>& reels);
  bool SwitchFor(bool freeSpins, const app::SlotReels& strips);
  bool IsSwitching() const { return _switch && _switch->InProgress(); }

 private:
  SlotMachineDriver& _machine;
  engine::Ref<SlotMachineReels> _current;  // none until the first switch
  std::shared_ptr<app::IAction> _switch;
};

}  // namespace slot_machine
