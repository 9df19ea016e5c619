/*
 * Swaps one icon id for a wild one during free spins, item by item or over a whole reel.
 */
#include "CabaretFreeSpinWildChanger.h"

#include "slot_machine/reels/Reel.h"

namespace themes::cabaret {

REGISTER(CabaretFreeSpinWildChanger)
REGISTER(CabaretFreeSpinWildChangerThinner)

int CabaretFreeSpinWildChanger::TryFindSubstituteForItem(int itemId) {
  return itemId == iconToChange && machine->IsFreeSpin() ? wildGirlIconId : itemId;
}

std::shared_ptr<const app::IReel> CabaretFreeSpinWildChangerThinner::GetThinnedReel(const app::IReel& reel,
                                                                                    int) {
  // Probes with the very icon that would change: getting it back means there is nothing to swap,
  // so no copy is made.
  if (changer->TryFindSubstituteForItem(changer->iconToChange) == changer->iconToChange) return nullptr;
  const auto changed = std::make_shared<slot_machine::Reel>(reel);
  changed->ReplaceAll(changer->iconToChange, changer->wildGirlIconId);
  return changed;
}

}  // namespace themes::cabaret
