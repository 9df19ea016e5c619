#pragma once

#include <map>

#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "engine/sound/AudioClip.h"
#include "slot_machine/machine/SlotMachineDriver.h"

namespace themes::peterpan {

// A wild grows over its whole reel in the respin that follows: "wilds" has the cells. It goes with the next
// spin.
class PeterPanWildSpinAction : public app::ExtraSpinActionsParserAbstract {
 public:
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnEndRespin(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  const auto& BigWilds() const { return _createdItems; }

  int x3itemId = 13;
  float durationFX = 0.5f;  // seconds
  engine::Ref<engine::AudioClip> fxSound;
  DESCRIBE(PeterPanWildSpinAction, (ExtraSpinActionsParserAbstract), x3itemId, durationFX, fxSound)

 private:
  engine::Task<> Grow(engine::Ref<slot_machine::SlotMachineDriver> machine, std::vector<int> reels);

  std::vector<int> _reelsWithWild;
  std::map<int, engine::Ref<app::IReelItem>> _createdItems;  // by reel
};

}  // namespace themes::peterpan
