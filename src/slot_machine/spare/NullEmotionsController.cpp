/*
 * Registers the controller, which adds nothing to its base class.
 */
#include "NullEmotionsController.h"

namespace slot_machine {

REGISTER(NullEmotionsController)

}  // namespace slot_machine
