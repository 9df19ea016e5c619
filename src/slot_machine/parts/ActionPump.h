#pragma once

#include "slot_machine/actions/ActionProcesor.h"

namespace slot_machine {

// Plays all that a machine has to do, one thing after another. Spins wait in a queue of their own until
// everything else has played, so none begins while the one before it is still shown.
class ActionPump {
 public:
  void Enqueue(std::shared_ptr<app::IAction> action);  // none at all does nothing
  // Goes on, once a frame. True when everything has just come to its end.
  bool Update();

  bool IsBusy() const { return _spins.IsBusy() || _actions.IsBusy(); }
  int PendedSpinsCount() const { return _spins.Count(); }
  void DropPendedSpins();  // a running one goes on

 private:
  ActionProcesor _actions;
  ActionProcesor _spins;
  int _versionAtRest = 0;  // of both, when they were idle last
};

}  // namespace slot_machine
