#pragma once

#include "SlotMachineDriver.h"

namespace slot_machine {

// The slot that the player is in; none in a lobby.
engine::Ref<SlotMachineDriver> FindPlayedSlot();

// Whether a window may open there by itself: no reels turn, and no free spins are left. Where there is no
// slot, it may.
bool IsAtRest(const engine::Ref<app::ISlotMachine>& slot);

}  // namespace slot_machine
