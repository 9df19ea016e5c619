/*
 * Shows the rail that belongs to the given reel; a number without one hides them all.
 */
#include "CowboyRailItem.h"

namespace themes::cowboy {

REGISTER(CowboyRailItem)

void CowboyRailItem::SetReelNumber(int reelNumber) {
  for (size_t reel = 0; reel < rails.size(); ++reel) rails[reel]->SetActive(int(reel) == reelNumber);
}

}  // namespace themes::cowboy
