/*
 * Drives the handle's animator: a paid spin pulls it, Rest lets it go as won or stopped, and free
 * spins only switch a flag.
 */
#include "ClassicSlotHandleAnimParser.h"

namespace themes::classic {

REGISTER(ClassicSlotHandleAnimParser)

bool ClassicSlotHandleAnimParser::OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext&) {
  if (!IsPaid(info)) return false;
  _isPulled = true;
  handle->SetTrigger("spin");
  return false;
}

void ClassicSlotHandleAnimParser::Rest(bool hasWon) {
  // Clearing the flag keeps a spin that wasn't paid, or a second Rest, from triggering a handle
  // that wasn't pulled.
  if (std::exchange(_isPulled, false)) handle->SetTrigger(hasWon ? "win" : "stop");
}

bool ClassicSlotHandleAnimParser::OnFreeSpinsStart(const app::SpinInfo&, app::IExtraSpinActionsContext&) {
  handle->SetBool("is_freespins", true);
  return false;
}

bool ClassicSlotHandleAnimParser::OnFreeSpinsEnd(const app::SpinInfo&, app::IExtraSpinActionsContext&) {
  handle->SetBool("is_freespins", false);
  return false;
}

}  // namespace themes::classic
