/*
 * Registers the component, whose methods are defined in its class.
 */
#include "CamerasFXAnimPlayer.h"

#include "engine/TypeInfo.h"

namespace slot_machine {

REGISTER(CamerasFXAnimPlayer)

}  // namespace slot_machine
