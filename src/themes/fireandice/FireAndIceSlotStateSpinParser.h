#pragma once

#include "FireAndIceSlotStateController.h"
#include "app/slot/ExtraSpinActionsParserAbstract.h"

namespace themes::fireandice {

// Takes over from the server which halves play: "direct". Free spins belong to one of them and fly its
// banner; the last of them tells what plays next.
class FireAndIceSlotStateSpinParser : public app::ExtraSpinActionsParserAbstract,
                                      public app::IExtraActionApplyState {
 public:
  bool TryParse(const app::SpinInfo&, app::IExtraSpinActionsContext&) override { return false; }
  void ApplyState(const app::SpinInfo& info) override;
  bool OnFreeSpinsStart(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnFreeSpinsEnd(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;

  engine::Ref<FireAndIceSlotStateController> slotStateController;
  engine::Ref<engine::Animator> fireAnimation, iceAnimation;  // the banners, "On" and "Off"
  DESCRIBE(FireAndIceSlotStateSpinParser, (ExtraSpinActionsParserAbstract), slotStateController,
           fireAnimation, iceAnimation)

 private:
  engine::Animator& ChooseAnimator() const;
};

}  // namespace themes::fireandice
