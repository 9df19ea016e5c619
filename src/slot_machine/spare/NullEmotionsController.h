#pragma once

#include "slot_machine/machine/AbstractSlotEmotionsController.h"

namespace slot_machine {

// For slots without celebrations.
class NullEmotionsController : public AbstractSlotEmotionsController {
 public:
  DESCRIBE(NullEmotionsController, (AbstractSlotEmotionsController))
};

}  // namespace slot_machine
