#pragma once

#include "ClassicSpinPlugin.h"
#include "slot_machine/reels/SeparateReel.h"
#include "slot_machine/spinning/SeparateReelSpinAnimation.h"

namespace themes::classic {

// Turns the multiplier beside the reels while they spin. The win is shown once it has landed, too.
class ClassicSlotMultiplierParser : public ClassicSpinPlugin, public app::IExtraActionApplyState {
 public:
  bool OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  void ApplyState(const app::SpinInfo& info) override;

  engine::Ref<slot_machine::SeparateReel> reel;
  engine::Ref<slot_machine::SeparateReelSpinAnimation> spinAnimation;
  DESCRIBE(ClassicSlotMultiplierParser, (ClassicSpinPlugin), reel, spinAnimation)

 protected:
  void Rest(bool hasWon) override;

 private:
  std::shared_ptr<app::IStoppableAction> _turning;
};

}  // namespace themes::classic
