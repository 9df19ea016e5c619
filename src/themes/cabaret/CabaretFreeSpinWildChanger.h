/*
 * Declares two components that share one rule. The changer holds the machine and both icon ids and
 * answers for single items; the thinner keeps no ids of its own and reads them from the changer,
 * so both agree on what is swapped.
 */
#pragma once

#include "slot_machine/icons/ReelItemSubstitution.h"
#include "slot_machine/machine/SlotMachineDriver.h"
#include "slot_machine/reels/ReelThinner.h"

namespace themes::cabaret {

// In free spins the usher is a star: the reels show him as a wild.
class CabaretFreeSpinWildChanger : public slot_machine::ReelItemSubstitution {
 public:
  int TryFindSubstituteForItem(int itemId) override;

  engine::Ref<slot_machine::SlotMachineDriver> machine;
  int wildGirlIconId = 12;
  int iconToChange = 1;
  DESCRIBE(CabaretFreeSpinWildChanger, (ReelItemSubstitution), machine, wildGirlIconId, iconToChange)
};

class CabaretFreeSpinWildChangerThinner : public slot_machine::ReelThinner {
 public:
  // The region is ignored because the swap covers the whole reel.
  void SetupNotThinnableRegion(int, int, int) override {}
  std::shared_ptr<const app::IReel> GetThinnedReel(const app::IReel& reel, int reelNumber) override;

  engine::Ref<CabaretFreeSpinWildChanger> changer;
  DESCRIBE(CabaretFreeSpinWildChangerThinner, (ReelThinner), changer)
};

}  // namespace themes::cabaret
