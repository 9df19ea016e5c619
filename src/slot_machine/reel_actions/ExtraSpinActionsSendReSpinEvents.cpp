/*
 * Queues a call of the given ReSpinInfo method as a step of the spin, so it happens in playing
 * order; without a ReSpinInfo nothing is queued.
 */
#include "ExtraSpinActionsSendReSpinEvents.h"

#include "app/slot/ExtraSpinActionsContextExtension.h"

namespace slot_machine {

REGISTER(ExtraSpinActionsSendReSpinEvents)

bool ExtraSpinActionsSendReSpinEvents::Send(void (ReSpinInfo::*event)(), Context& context) const {
  if (!reSpinInfo) return false;
  app::ExtraSpinActionsContextExtension::AppendAction(
      context, [info = reSpinInfo, event] { std::invoke(event, *info); });
  return true;
}

}  // namespace slot_machine
