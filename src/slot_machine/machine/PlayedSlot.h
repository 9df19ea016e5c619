#pragma once

#include "SlotMachineDriver.h"

namespace slot_machine {

// The slot that the player is in; none in a lobby.
engine::Ref<SlotMachineDriver> FindPlayedSlot();

// Whether the player fights a duel there: its time runs on behind a window.
bool IsInDuel(const engine::Ref<app::ISlotMachine>& slot);

// Whether a window may open there by itself: no reels turn, no free spins are left, and no duel is fought.
// Where there is no slot, it may.
bool IsAtRest(const engine::Ref<app::ISlotMachine>& slot);

}  // namespace slot_machine
