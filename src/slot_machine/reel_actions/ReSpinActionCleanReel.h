#pragma once

#include "ReSpinAction.h"

namespace slot_machine {

// Takes all icons off a reel before it spins again.
class ReSpinActionCleanReel : public ReSpinAction {
 public:
  std::shared_ptr<app::IAction> Create(engine::Ref<app::ISlotMachine> machine, Respin respin) override;

  int reelIndex = 0;
  DESCRIBE(ReSpinActionCleanReel, (ReSpinAction), reelIndex)

 private:
  engine::Task<> Clean(engine::Ref<app::ISlotMachine> machine);
};

}  // namespace slot_machine
