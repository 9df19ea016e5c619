/*
 * Chooses which reels a respin moves by marking the others as frozen in its parameters. The base
 * class calls SetupParameters before it makes the action that starts the spin.
 */
#include "ReSpinActionMakeSpin.h"

#include <algorithm>

#include "FreezeIcons.h"

namespace slot_machine {

REGISTER(ReSpinActionMakeSpin)
REGISTER(ReSpinActionFreezeAllReels)
REGISTER(ReSpinFreezeIcons)

void ReSpinActionMakeSpin::SetupParameters(SlotMachineSpinParametersOverride& newParameters,
                                           const Machine& machine, const Spin&) {
  // With spinningReel {1, 3} on five reels, 0, 2 and 4 are frozen, and only 1 and 3 can get the
  // override. An empty list freezes all reels.
  for (int reel = 0; reel < machine.ReelsCount(); ++reel)
    if (!std::ranges::count(spinningReel, reel))
      newParameters.SetFrozenReel(reel);
    else if (overrideAnimation)
      newParameters.SetReelAnimation(reel, engine::Ref<IReelSpinAnimation>(overrideAnimation));
}

void ReSpinActionFreezeAllReels::SetupParameters(SlotMachineSpinParametersOverride& newParameters,
                                                 const Machine& machine, const Spin&) {
  for (int reel = 0; reel < machine.ReelsCount(); ++reel) newParameters.SetFrozenReel(reel);
}

}  // namespace slot_machine
