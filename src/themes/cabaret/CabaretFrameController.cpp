/*
 * Turns slot events into animator triggers: a greeting once the state switcher is no longer
 * Loading, then one trigger when free spins start to turn and one when they end.
 */
#include "CabaretFrameController.h"

namespace themes::cabaret {

REGISTER(CabaretFrameController)

void CabaretFrameController::OnEnable() {
  if (!_hasGreeted) Run(GreetOnceOpen());
}

engine::Task<> CabaretFrameController::GreetOnceOpen() {
  co_await engine::Until(
      [this] { return gameStateSwitcher->CurrentState() != app::StateSwitcherState::Loading; });
  _hasGreeted = true;
  animator->SetTrigger(startSlotTrigger);
}

bool CabaretFrameController::OnSpinStart(const app::SpinInfo&, app::IExtraSpinActionsContext&) {
  // The exchange clears the flag while reading it, so later free spins of the same run don't set
  // the trigger again.
  if (std::exchange(_playFreeSpinAnim, false)) animator->SetTrigger(startFreeSpinTrigger);
  return false;
}

bool CabaretFrameController::OnFreeSpinsStart(const app::SpinInfo&, app::IExtraSpinActionsContext&) {
  _playFreeSpinAnim = true;
  return false;
}

bool CabaretFrameController::OnFreeSpinsEnd(const app::SpinInfo&, app::IExtraSpinActionsContext&) {
  animator->SetTrigger(stopFreeSpinTrigger);
  return false;
}

}  // namespace themes::cabaret
