#include "PlayedSlot.h"

#include "engine/World.h"

namespace slot_machine {

engine::Ref<SlotMachineDriver> FindPlayedSlot() {
  return SlotMachineDriver::FindSlotMachineInScene(engine::World::Current().scenes.Active());
}

bool IsAtRest(const engine::Ref<app::ISlotMachine>& slot) {
  return !slot || (slot->IsReady() && slot->GameState() == app::StateSwitcherState::Slot &&
                   slot->FreeSpinsLeft() == 0);
}

}  // namespace slot_machine
