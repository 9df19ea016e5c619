#pragma once

#include "app/slot/ISlotMachineSpinParameters.h"
#include "engine/Component.h"

namespace slot_machine {

class IReelWindowVisual;

// Told each time that a reel has stopped on the result.
class AbstractSlotMachineReelsEventsListener : public engine::Component {
 public:
  virtual void OnReelStop(const std::shared_ptr<app::ISlotMachineSpinParameters>& parameters,
                          IReelWindowVisual& visual) = 0;
  DESCRIBE(AbstractSlotMachineReelsEventsListener, (Component))
};

}  // namespace slot_machine
