#pragma once

#include "VampireChooseWindow.h"
#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "slot_machine/reels/IntrigueFXManager.h"

namespace themes::vampire {

// Reels that are full of one creature shine, and the player may win some coins more. The server has decided
// and paid them: "werewolfAndVampire.extraReward".
class VampireExtraRewardChoose : public app::ExtraSpinActionsParserAbstract {
 public:
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;

  engine::Ref<VampireChooseWindow> chooseWindow;
  engine::Ref<slot_machine::IntrigueFXManager> intrigueFXManager;
  DESCRIBE(VampireExtraRewardChoose, (ExtraSpinActionsParserAbstract), chooseWindow, intrigueFXManager)

 private:
  engine::Task<> Offer(int64_t extraReward, std::vector<int> reelsToSelect);
};

}  // namespace themes::vampire
