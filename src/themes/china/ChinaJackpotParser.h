#pragma once

#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "slot_machine/celebrations/SlotEmotionsController.h"
#include "ui/texts/TextRunner.h"

namespace themes::china {

// The jackpot above the reels runs up with each spin: "bonus". Who wins it, "winBonus", is celebrated first.
class ChinaJackpotParser : public app::ExtraSpinActionsParserAbstract, public app::IExtraActionApplyState {
 public:
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  void ApplyState(const app::SpinInfo& info) override;

  engine::Ref<ui::TextRunner> jackpotLabel;
  engine::Ref<slot_machine::SlotEmotionsController> slotEmotionsController;
  DESCRIBE(ChinaJackpotParser, (ExtraSpinActionsParserAbstract), jackpotLabel, slotEmotionsController)

 private:
  void RunTo(int64_t jackpot);

  int64_t _lastJackpot = 0;  // none yet
};

}  // namespace themes::china
