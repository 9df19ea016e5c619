#pragma once

#include "ReSpinActionMakeSpinBase.h"
#include "slot_machine/spinning/SlotReelSpinAnimation.h"

namespace slot_machine {

class FreezeIcons;

// Spins some reels again and holds the others.
class ReSpinActionMakeSpin : public ReSpinActionMakeSpinBase {
 public:
  std::vector<int> spinningReel;
  engine::Ref<SlotReelSpinAnimation> overrideAnimation;  // of these reels; without one they spin as usual
  DESCRIBE(ReSpinActionMakeSpin, (ReSpinActionMakeSpinBase), spinningReel, overrideAnimation)

 protected:
  void SetupParameters(SlotMachineSpinParametersOverride& newParameters, const Machine& machine,
                       const Spin& respin) override;
};

// Shows the result of a respin on reels that stand still.
class ReSpinActionFreezeAllReels : public ReSpinActionMakeSpinBase {
 public:
  DESCRIBE(ReSpinActionFreezeAllReels, (ReSpinActionMakeSpinBase))

 protected:
  void SetupParameters(SlotMachineSpinParametersOverride& newParameters, const Machine& machine,
                       const Spin& respin) override;
};

// Spins all reels again, below the icons that ExtraSpinActionFreezeIcons holds.
class ReSpinFreezeIcons : public ReSpinActionMakeSpinBase {
 public:
  engine::Ref<FreezeIcons> freezeIconsComponent;
  DESCRIBE(ReSpinFreezeIcons, (ReSpinActionMakeSpinBase), freezeIconsComponent)

 protected:
  void SetupParameters(SlotMachineSpinParametersOverride&, const Machine&, const Spin&) override {}
};

}  // namespace slot_machine
