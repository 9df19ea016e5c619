/*
 * Sets the "On" trigger on the listed icons of a stopped reel during free spins, and does nothing
 * in other spins. GladiatorsWildsChangeSpinParser sets "Off" on its own list of fighters later in
 * the spin.
 */
#include "GladiatorsReelEventListener.h"

#include <algorithm>

#include "engine/motion/Animator.h"
#include "slot_machine/reels/IReelWindowVisual.h"

namespace themes::gladiators {

REGISTER(GladiatorsReelEventListener)

void GladiatorsReelEventListener::OnReelStop(
    const std::shared_ptr<app::ISlotMachineSpinParameters>& parameters,
    slot_machine::IReelWindowVisual& visual) {
  if (!parameters->IsFreeSpin()) return;
  for (int row = 0; row < visual.GetWindow(0).WindowSize(); ++row) {
    const auto icon = visual.GetItem(0, row);
    if (std::ranges::count(itemIdsToTrigger, icon->ItemId()) > 0)
      if (const auto animator = icon->GameObject().Get<engine::Animator>()) animator->SetTrigger("On");
  }
}

}  // namespace themes::gladiators
