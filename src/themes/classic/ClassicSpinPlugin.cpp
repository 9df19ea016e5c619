/*
 * Brings what goes along with a spin to rest: TryParse notes whether there was a reward, OnSpinEnd
 * hands that to Rest, and a spin that fails while this is enabled rests as a loss.
 */
#include "ClassicSpinPlugin.h"

#include "slot_machine/machine/SlotScreenEvents.h"

namespace themes::classic {

void ClassicSpinPlugin::OnEnable() {
  _spinFailed = slot_machine::SlotScreenEvents::Current().SpinFailed.Connect(
      [this](app::ISlotMachine&, const std::string&) { Rest(false); });
}

bool ClassicSpinPlugin::TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext&) {
  _hasWon = info.parameters->Reward() > 0;
  return false;
}

bool ClassicSpinPlugin::OnSpinEnd(const app::SpinInfo&, app::IExtraSpinActionsContext&) {
  Rest(_hasWon);
  return false;
}

}  // namespace themes::classic
