#pragma once

#include "MuerteBonusGame.h"
#include "MuerteNextIcon.h"
#include "MuerteWheel.h"
#include "slot_machine/machine/SlotMachineDriver.h"

namespace themes::muerte {

// Where the wheel stops, and what it gives.
struct MuerteWheelData {
  int freeSpinCount = 0;  // none: the player breaks paper animals
  int freeSpinIcon = 0;
  int targetSector = 0;
  std::vector<MuerteWheelSector> sectors;
  DESCRIBE(MuerteWheelData, (), (freeSpinCount, freeSpins), (freeSpinIcon, icon), (targetSector, sector),
           sectors)
};

// Three bonus icons bring the wheel: "deadDay.wheel". The server has decided, and waits until the player has
// seen it.
class MuerteBonusWheelExtraParser : public app::ExtraSpinActionsParserAbstract,
                                    public app::IExtraActionChoose {
 public:
  bool TryParse(const app::SpinInfo&, app::IExtraSpinActionsContext&) override { return false; }
  void Choose(const app::SpinInfo& info, app::IExtraSpinActionsContext& context,
              std::shared_ptr<const app::SlotState> slotState) override;

  engine::Ref<MuerteWheel> wheel;
  engine::Ref<slot_machine::SlotMachineDriver> slotMachine;
  engine::Ref<MuerteNextIconExtraParser> nextIcon;
  engine::Ref<MuerteBonusGame> bonus;
  engine::Ref<slot_machine::AbstractSlotEmotionsController> emotionsController;
  float waitAfterWheelSpinEnd = 2;  // seconds
  DESCRIBE(MuerteBonusWheelExtraParser, (ExtraSpinActionsParserAbstract), wheel, slotMachine, nextIcon, bonus,
           emotionsController, waitAfterWheelSpinEnd)

 private:
  engine::Task<> ShowWheel(app::SpinInfo info, MuerteWheelData data, framework::JsonObject bonusGame);

  std::weak_ptr<const app::IExtraContainer> _shown;  // the choices that were shown last
};

}  // namespace themes::muerte
