/*
 * Has the machine update its configuration once free spins end, as an action that waits its turn.
 */
#include "ExtraSpinActionUpdateConfiguration.h"

#include "app/slot/Actions.h"

namespace slot_machine {

REGISTER(ExtraSpinActionUpdateConfiguration)

bool ExtraSpinActionUpdateConfiguration::OnFreeSpinsEnd(const app::SpinInfo& info,
                                                        app::IExtraSpinActionsContext& context) {
  // Captures only the machine, since info is a reference that may be gone when the action plays.
  context.AppendAction(
      std::make_shared<app::AnonymousAction>([machine = info.machine] { machine->UpdateConfiguration(); }));
  return true;
}

}  // namespace slot_machine
