/*
 * Gives a frame to the spins only when the other actions have nothing left to do.
 */
#include "ActionPump.h"

namespace slot_machine {

void ActionPump::Enqueue(std::shared_ptr<app::IAction> action) {
  if (!action) return;
  const bool isSpin = dynamic_cast<app::ISpinAction*>(action.get()) != nullptr;
  (isSpin ? _spins : _actions).Enqueue(std::move(action));
}

bool ActionPump::Update() {
  if (_actions.Update() || _spins.Update()) return false;
  const int version = _actions.Version() + _spins.Version();
  // True once for each new sum of versions, so further idle frames return false.
  return std::exchange(_versionAtRest, version) != version;
}

void ActionPump::DropPendedSpins() {
  _spins.Clear();
  _spins.Update();  // drops a finished one
}

}  // namespace slot_machine
