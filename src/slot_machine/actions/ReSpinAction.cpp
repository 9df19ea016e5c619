/*
 * Makes the action that plays a chained respin, with the reels outside spinningReel frozen.
 */
#include "ReSpinAction.h"

#include <algorithm>

#include "app/slot/Actions.h"

namespace slot_machine {

REGISTER(ReSpinActionMakeSpin)

std::shared_ptr<app::IAction> ReSpinActionMakeSpin::Create(engine::Ref<app::ISlotMachine> machine,
                                                           Respin respin) {
  const auto parameters = std::make_shared<SlotMachineSpinParametersOverride>(std::move(respin));
  // With five reels and {1, 3} in spinningReel, 0, 2 and 4 are held; an empty list holds them all.
  for (int reel = 0; reel < machine->ReelsCount(); ++reel)
    if (!std::ranges::count(spinningReel, reel)) parameters->SetFrozenReel(reel);
  return std::make_shared<app::AnonymousAction>([machine, parameters] { machine->MakeSpin(parameters); });
}

}  // namespace slot_machine
