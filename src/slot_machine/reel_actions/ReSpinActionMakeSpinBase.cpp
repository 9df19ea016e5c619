/*
 * Wraps the chained respin in parameters that a subclass adjusts, then starts the spin from a
 * coroutine step with a frame's wait on either side.
 */
#include "ReSpinActionMakeSpinBase.h"

#include "app/slot/Actions.h"

namespace slot_machine {

std::shared_ptr<app::IAction> ReSpinActionMakeSpinBase::Create(engine::Ref<app::ISlotMachine> machine,
                                                               Respin respin) {
  const auto parameters = std::make_shared<SlotMachineSpinParametersOverride>(respin);
  // Runs when the action is created, not when it plays, so it sees the machine as it is at that
  // time.
  SetupParameters(*parameters, *machine, *respin);
  return std::make_shared<app::CoroutineAction>(
      [this, machine, parameters] { return MakeSpin(machine, parameters); }, this);
}

engine::Task<> ReSpinActionMakeSpinBase::MakeSpin(engine::Ref<app::ISlotMachine> machine, Respin parameters) {
  co_await engine::NextFrame();
  machine->MakeSpin(parameters);
  if (onRespin) onRespin->OnRespin(*parameters);
  co_await engine::NextFrame();
}

}  // namespace slot_machine
