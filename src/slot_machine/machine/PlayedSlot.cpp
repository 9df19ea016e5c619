#include "PlayedSlot.h"

#include "engine/World.h"

namespace slot_machine {

engine::Ref<SlotMachineDriver> FindPlayedSlot() {
  return SlotMachineDriver::FindSlotMachineInScene(engine::World::Current().scenes.Active());
}

}  // namespace slot_machine
