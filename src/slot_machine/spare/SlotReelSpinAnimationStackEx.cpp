/*
 * Replaces all icons of a reel by naming every row of the window as disposed and leaving the rest
 * to the builder's action. The builder is a temporary, which works because its Create copies
 * parameters and rows into the action.
 */
#include "SlotReelSpinAnimationStackEx.h"

#include <numeric>

#include "engine/TypeInfo.h"

namespace slot_machine {

REGISTER(SlotReelSpinAnimationStackEx)

std::shared_ptr<app::IStoppableAction> SlotReelSpinAnimationStackEx::Create(IReelWindowVisual& window,
                                                                            int reelIndex,
                                                                            IReelSpinAnimationState& state) {
  std::vector<int> allRows(size_t(window.GetWindow(0).WindowSize()));
  std::iota(allRows.begin(), allRows.end(), 0);
  // No synchronization is given, so this reel disposes of its icons without waiting for others.
  return DisposeItemsAndFillGapsAnimationBuilder({.component = this,
                                                  .animationProvider = animationProvider,
                                                  .duration = duration,
                                                  .curve = curve,
                                                  .delayBetweenItems = delayBetweenItems,
                                                  .reelThinner = reelThinner},
                                                 std::move(allRows))
      .Create(window, reelIndex, state);
}

}  // namespace slot_machine
