/*
 * Notes the world position of every visible cell once, in the constructor, so that later moves of
 * the icons don't change what GetPosition answers.
 */
#include "IconsPositionsCache.h"

#include "slot_machine/machine/SlotMachineExtension.h"

namespace slot_machine {

IconsPositionsCache::IconsPositionsCache(const app::ISlotMachine& machine) {
  for (int reel = 0; reel < machine.ReelsCount(); ++reel) {
    auto& positions = _positions.emplace_back();
    for (int row = 0; row < SlotMachineExtension::GetReelHeight(machine, reel); ++row)
      positions.push_back(
          SlotMachineExtension::GetItem(machine, {reel, row})->GameObject().transform.WorldPosition());
  }
}

engine::Vector3 IconsPositionsCache::GetPosition(const app::ItemLocation& location) const {
  // A negative number turns into a huge unsigned one, so one comparison for each index also
  // catches -1.
  const auto reel = size_t(location.reelNumber), row = size_t(location.windowPos);
  return reel < _positions.size() && row < _positions[reel].size() ? _positions[reel][row]
                                                                   : engine::Vector3();
}

}  // namespace slot_machine
