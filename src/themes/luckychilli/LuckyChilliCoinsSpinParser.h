#pragma once

#include "LuckyChilliBonusData.h"
#include "LuckyChilliJackpotPanel.h"
#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "slot_machine/reels/AbstractSlotMachineReelsEventsListener.h"

namespace themes::luckychilli {

// Writes on the coins of the reels what they are worth: "luckyChilli.bonusState". The slot's rules tell it of
// the jackpots: "jackpot_mults".
class LuckyChilliCoinsSpinParser : public app::ExtraSpinActionsParserAbstract,
                                   public app::IExtraActionApplyConfig,
                                   public app::IExtraActionApplyState {
 public:
  bool OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  void ApplyConfig(const app::SpinInfo& info) override;
  void ApplyState(const app::SpinInfo& info) override;

  static void ShowCoins(const app::ISlotMachine& machine, const LuckyChilliCoins& coins);

  engine::Ref<LuckyChilliJackpotPanel> panel;
  DESCRIBE(LuckyChilliCoinsSpinParser, (ExtraSpinActionsParserAbstract), panel)
};

// Coins and crowns bounce as their reel stops.
class LuckyChilliReelEventListener : public slot_machine::AbstractSlotMachineReelsEventsListener {
 public:
  void OnReelStop(const std::shared_ptr<app::ISlotMachineSpinParameters>& parameters,
                  slot_machine::IReelWindowVisual& visual) override;
  DESCRIBE(LuckyChilliReelEventListener, (AbstractSlotMachineReelsEventsListener))
};

}  // namespace themes::luckychilli
