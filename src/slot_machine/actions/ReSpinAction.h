#pragma once

#include "SlotMachineSpinParametersOverride.h"
#include "app/slot/ISlotMachine.h"
#include "engine/Component.h"

namespace slot_machine {

// How a slot shows a respin that the server has chained to a spin. The action that it makes
// plays after all that the spin before had to show.
class ReSpinAction : public engine::Component {
 public:
  using Respin = app::ISlotMachineSpinParameters::Link;

  virtual std::shared_ptr<app::IAction> Create(engine::Ref<app::ISlotMachine> machine, Respin respin) = 0;
  DESCRIBE(ReSpinAction, (Component))
};

// Spins some reels again and holds the others.
class ReSpinActionMakeSpin : public ReSpinAction {
 public:
  std::shared_ptr<app::IAction> Create(engine::Ref<app::ISlotMachine> machine, Respin respin) override;

  std::vector<int> spinningReel;
  DESCRIBE(ReSpinActionMakeSpin, (ReSpinAction), spinningReel)
};

}  // namespace slot_machine
