#pragma once

#include "slot_machine/reel_actions/FreezeIconsInSight.h"

namespace themes::aqua {

// Pearls that a plain spin holds, with neither a respin nor free spins to come, stay for the player to see
// and go when the reels next turn.
class AquaPearls : public slot_machine::ExtraSpinActionFreezeIconsInSight {
 public:
  bool OnSpinStart(const Info& info, Context& context) override;
  DESCRIBE(AquaPearls, (ExtraSpinActionFreezeIconsInSight))
};

}  // namespace themes::aqua
