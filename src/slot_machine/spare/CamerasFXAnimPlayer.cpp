#include "CamerasFXAnimPlayer.h"

namespace slot_machine {

REGISTER(CamerasFXAnimPlayer)

}  // namespace slot_machine
