/*
 * Carries out the player's orders on the machine and tells the display what has changed. Orders
 * from the player need a ready machine; the automatic decrease of the bet doesn't.
 */
#include "MainUIPresenter.h"

#include "app/slot/SlotMachineExtension.h"
#include "engine/World.h"

namespace lobby {

void MainUIPresenter::Raise(const engine::Event<>& event) { engine::World::Current().Raise(event); }

int64_t MainUIPresenter::CurrentBet() const {
  return _machine && _machine->HasConfiguration() ? app::SlotMachineExtension::GetBet(*_machine) : 0;
}

// New levels and rules change the bet, too.
void MainUIPresenter::SetupSlotMachine(Machine machine) {
  // Connects before the next line moves the machine away. The same machine given again keeps its
  // connection.
  if (machine && machine != _machine) _betChange = machine->OnBetChange.Connect([this] { Raise(OnUpdate); });
  Set(_machine, std::move(machine), OnUpdate);
}

void MainUIPresenter::SetupUser(User user) {
  _user = std::move(user);
  // The user must not be null here. The money has an event of its own, raised before the general
  // one.
  SetMoney(_user->money);
  Raise(OnUpdate);
}

void MainUIPresenter::IncreaseBet() {
  if (!IsReady()) return;
  _machine->IncreaseBet();
  Raise(OnBetUpdate);
}

void MainUIPresenter::DecreaseBet(bool automatic) {
  if (!automatic && !IsReady()) return;
  _machine->DecreaseBet();
  Raise(OnBetUpdate);
  // Comes in addition to OnBetUpdate, so listeners can tell this decrease from the player's own.
  if (automatic) Raise(OnAutomaticDecreaseBet);
}

void MainUIPresenter::SetMaxBet() {
  if (!IsReady()) return;
  _machine->SetMaxBet();
  Raise(OnBetUpdate);
  _machine->Spin(false);
  OnSpinStart();
}

}  // namespace lobby
