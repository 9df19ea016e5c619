/*
 * Leaves only the given reel's rails active; a number without rails hides them all.
 */
#include "CowboyRailItem.h"

namespace slot_machine {

REGISTER(CowboyRailItem)

void CowboyRailItem::SetReelNumber(int reelNumber) {
  for (size_t reel = 0; reel < rails.size(); ++reel) rails[reel]->SetActive(int(reel) == reelNumber);
}

}  // namespace slot_machine
