/*
 * Clears the visual of one reel in a coroutine step. The frames waited before and after keep the
 * clearing apart from the steps around it. The reel is looked up when the step plays, not when it
 * is created.
 */
#include "ReSpinActionCleanReel.h"

#include "app/slot/Actions.h"
#include "slot_machine/reels/SlotMachineReels.h"

namespace slot_machine {

REGISTER(ReSpinActionCleanReel)

std::shared_ptr<app::IAction> ReSpinActionCleanReel::Create(engine::Ref<app::ISlotMachine> machine, Respin) {
  return std::make_shared<app::CoroutineAction>([this, machine] { return Clean(machine); }, this);
}

engine::Task<> ReSpinActionCleanReel::Clean(engine::Ref<app::ISlotMachine> machine) {
  const auto visual = machine->CurrentReels()->GetReel(reelIndex).Visual();
  co_await engine::NextFrame();
  visual->Clear();
  co_await engine::NextFrame();
}

}  // namespace slot_machine
