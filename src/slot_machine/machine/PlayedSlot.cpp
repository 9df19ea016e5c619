/*
 * Answers whether a slot is free for a window; a null slot counts as nothing in the way, so
 * DoReelsRest and IsAtRest are true for it while IsInDuel is false, and IsAtRest builds on both.
 */
#include "PlayedSlot.h"

#include "engine/World.h"
#include "slot_machine/actions/IDuels.h"

namespace slot_machine {

engine::Ref<SlotMachineDriver> FindPlayedSlot() {
  return SlotMachineDriver::FindSlotMachineInScene(engine::World::Current().scenes.Active());
}

bool IsInDuel(const engine::Ref<app::ISlotMachine>& slot) {
  return slot && !IDuels::Current().BetsOf(slot->Name()).empty();
}

bool DoReelsRest(const engine::Ref<app::ISlotMachine>& slot) {
  return !slot || (slot->IsReady() && slot->GameState() == app::StateSwitcherState::Slot &&
                   slot->FreeSpinsLeft() == 0);
}

bool IsAtRest(const engine::Ref<app::ISlotMachine>& slot) {
  return !slot || (DoReelsRest(slot) && !IsInDuel(slot) && !IDuels::Current().isBeingChosen);
}

}  // namespace slot_machine
