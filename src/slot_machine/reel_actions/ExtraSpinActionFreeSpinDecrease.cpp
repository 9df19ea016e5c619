/*
 * When a free spin starts that is not a respin, sets the machine's count to one less than the
 * spin's own: 5 becomes 4, and 0 is left alone. The machine must be a SlotMachineDriver, or the
 * cast throws.
 */
#include "ExtraSpinActionFreeSpinDecrease.h"

#include "slot_machine/machine/SlotMachineDriver.h"

namespace slot_machine {

REGISTER(ExtraSpinActionFreeSpinDecrease)

bool ExtraSpinActionFreeSpinDecrease::OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext&) {
  const auto& spin = *info.parameters;
  if (spin.IsFreeSpin() && !spin.IsReSpin() && spin.FreeSpinsLeft() > 0)
    dynamic_cast<SlotMachineDriver&>(*info.machine).SetFreeSpinsLeft(spin.FreeSpinsLeft() - 1);
  return false;
}

}  // namespace slot_machine
