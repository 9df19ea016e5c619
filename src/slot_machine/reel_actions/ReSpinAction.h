#pragma once

#include "app/slot/ISlotMachine.h"
#include "engine/Component.h"

namespace slot_machine {

// How a slot shows a respin that the server has chained to a spin. The action that it makes
// plays after all that the spin before had to show. A machine may have several, which play one after another;
// one of them starts the spin: see ReSpinActionMakeSpinBase.
class ReSpinAction : public engine::Component {
 public:
  using Respin = app::ISlotMachineSpinParameters::Link;

  virtual std::shared_ptr<app::IAction> Create(engine::Ref<app::ISlotMachine> machine, Respin respin) = 0;
  DESCRIBE(ReSpinAction, (Component))
};

}  // namespace slot_machine
