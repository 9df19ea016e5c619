#pragma once

#include "ReSpinActionMakeSpinBase.h"
#include "engine/motion/Curve.h"
#include "slot_machine/spinning/DisposeItemsAndFillGapsAnimationBuilder.h"

namespace slot_machine {

// A cascade: icons of the spin before burst, those above fall into the gaps, and new ones after them.
class ReSpinDisposeWinningItemsAndFillGaps : public ReSpinActionMakeSpinBase {
 public:
  float duration = 0.3f;                                         // in which the lowest icon falls
  engine::Curve curve;                                           // of the falls
  engine::Ref<DisposeItemsAnimationProvider> animationProvider;  // without one the icons just vanish
  float delayBetweenItems = 0.1f;                                // that each icon above the lowest takes more
  engine::Ref<ReelThinner> reelThinner;                          // of the new icons, or none
  engine::Ref<engine::AudioClip> burstSound;                     // of all icons together
  // Where the spin before lists the cells that burst, as [reel, row]. Without a key they are those of its
  // winning lines.
  std::string cellsKey;
  DESCRIBE(ReSpinDisposeWinningItemsAndFillGaps, (ReSpinActionMakeSpinBase), duration, curve,
           animationProvider, delayBetweenItems, reelThinner, burstSound, cellsKey)

 protected:
  void SetupParameters(SlotMachineSpinParametersOverride& newParameters, const Machine& machine,
                       const Spin& respin) override;

 private:
  std::vector<app::ItemLocation> FindBurstingCells(const app::SlotSpinResult& spin) const;
};

}  // namespace slot_machine
