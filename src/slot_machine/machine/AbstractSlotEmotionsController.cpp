/*
 * Registers the base controller, the one that celebrates nothing.
 */
#include "AbstractSlotEmotionsController.h"

namespace slot_machine {

REGISTER(AbstractSlotEmotionsController)

}  // namespace slot_machine
