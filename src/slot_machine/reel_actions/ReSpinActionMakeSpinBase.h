#pragma once

#include "ReSpinAction.h"
#include "ReSpinInfo.h"
#include "slot_machine/actions/SlotMachineSpinParametersOverride.h"

namespace slot_machine {

// Starts the next spin of a chain. Its result is there already; what differs is how the reels move:
//
//   void HoldFirstReel::SetupParameters(SlotMachineSpinParametersOverride& newParameters, const Machine&,
//                                       const Spin&) {
//     newParameters.SetFrozenReel(0);
//   }
class ReSpinActionMakeSpinBase : public ReSpinAction {
 public:
  std::shared_ptr<app::IAction> Create(engine::Ref<app::ISlotMachine> machine, Respin respin) override;

  engine::Ref<ReSpinInfo> onRespin;  // or none
  DESCRIBE(ReSpinActionMakeSpinBase, (ReSpinAction), onRespin)

 protected:
  using Machine = app::ISlotMachine;
  using Spin = app::ISlotMachineSpinParameters;

  virtual void SetupParameters(SlotMachineSpinParametersOverride& newParameters, const Machine& machine,
                               const Spin& respin) = 0;

 private:
  engine::Task<> MakeSpin(engine::Ref<app::ISlotMachine> machine, Respin parameters);
};

}  // namespace slot_machine
