#pragma once

#include "slot_machine/actions/SlotMachineEvents.h"

namespace slot_machine {

// Asks the plug-ins of a machine what they add to its rules and spins, and queues what they answer. A machine
// has three lists of them, since some have to be asked before its reels are built, and some after a win is
// shown.
class SlotMachineStages {
 public:
  using Parameters = std::shared_ptr<app::ISlotMachineSpinParameters>;
  struct Lists {
    const Plugins& beforeReels;
    const Plugins& spin;
    const Plugins& finalization;
  };
  // The lists stay their owner's, who may change them.
  SlotMachineStages(engine::Ref<app::ISlotMachine> machine, const Lists& plugins, IActionQueue& queue);

  // When rules have come: before the reels are built, and after.
  void ApplyConfigBeforeReels(const app::SlotConfigurationResult& rules) const;
  void ApplyConfig(const app::SlotConfigurationResult& rules, Parameters nextSpin) const;

  // When the reels of a spin have stopped; when its win has been queued; when it is over.
  void ProcessSpin(const Parameters& spin) const;
  void FinalizeSpin(const Parameters& spin,
                    std::function<void()> beforeAll) const;  // called if there is anything
  void MakeChoices(const Parameters& spin) const;

  // All other moments of a spin.
  const SlotMachineEvents& Events() const { return _events; }

 private:
  ActionQueue _queue;
  EventHandlers _beforeReels, _spin, _finalization;
  SlotMachineEvents _events;
};

}  // namespace slot_machine
