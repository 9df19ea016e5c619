#pragma once

#include "slot_machine/reels/AbstractSlotMachineReelsEventsListener.h"

namespace themes::gladiators {

// In free spins the fighters of a reel light up as soon as it stops.
class GladiatorsReelEventListener : public slot_machine::AbstractSlotMachineReelsEventsListener {
 public:
  void OnReelStop(const std::shared_ptr<app::ISlotMachineSpinParameters>& parameters,
                  slot_machine::IReelWindowVisual& visual) override;

  std::vector<int> itemIdsToTrigger{11, 12, 13, 14};
  DESCRIBE(GladiatorsReelEventListener, (AbstractSlotMachineReelsEventsListener), itemIdsToTrigger)
};

}  // namespace themes::gladiators
