#pragma once

#include "SlotMachineDriver.h"

namespace slot_machine {

// The slot that the player is in; none in a lobby.
engine::Ref<SlotMachineDriver> FindPlayedSlot();

}  // namespace slot_machine
