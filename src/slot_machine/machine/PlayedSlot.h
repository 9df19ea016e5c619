#pragma once

#include "SlotMachineDriver.h"

namespace slot_machine {

// The slot that the player is in; none in a lobby.
engine::Ref<SlotMachineDriver> FindPlayedSlot();

// Whether the player fights a duel there: its time runs on behind a window.
bool IsInDuel(const engine::Ref<app::ISlotMachine>& slot);

// Whether a window that the player has asked for may open there: no reels turn, and no free spins are left.
// Where there is no slot, it may.
bool DoReelsRest(const engine::Ref<app::ISlotMachine>& slot);

// Whether one may open there by itself: the reels rest, and no duel is fought or chosen.
bool IsAtRest(const engine::Ref<app::ISlotMachine>& slot);

}  // namespace slot_machine
