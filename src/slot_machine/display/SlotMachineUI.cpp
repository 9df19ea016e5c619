/*
 * Passes the machine's requests on to the display and adds the rules between them: whether the
 * coins pay for a bet, how far to lower it, and what part of the win is still owed to the balance.
 * Init has to come before TryStartSpin, which does nothing without a machine.
 */
#include "SlotMachineUI.h"

#include "app/player/UserServices.h"
#include "app/slot/SlotMachineExtension.h"

namespace slot_machine {

REGISTER(SlotMachineUIController)

using app::SlotMachineExtension::GetBet;
using app::SlotMachineExtension::GetMinBet;

SlotMachineUI::SlotMachineUI(engine::Ref<AbstractMainUI> ui) : _ui(std::move(ui)) {
  if (!_ui) throw framework::ArgumentNullError("ui");
}

void SlotMachineUI::Init(Machine machine) {
  _ui->Init(machine);
  _machine = std::move(machine);
}

bool SlotMachineUI::CanSpin(const app::ISlotMachine& machine) const {
  return _ui->Money() >= GetBet(machine);
}

bool SlotMachineUI::TryDecreaseBet(app::ISlotMachine& machine) {
  // Coins that don't pay even for the lowest bet leave the bet as it was.
  if (_ui->Money() < GetMinBet(machine)) return false;
  while (machine.GetPrevBetForLine() < machine.CurrentBetForLine()) {
    const int bet = machine.CurrentBetForLine();
    _ui->AutomaticDecreaseBet();
    if (CanSpin(machine)) return true;
    // A display that didn't lower the bet would otherwise keep this loop going forever.
    if (machine.CurrentBetForLine() >= bet) break;
  }
  return false;
}

void SlotMachineUI::TryStartSpin(bool enableAutoSpin) {
  if (!_machine || !_machine->IsReady()) return;
  _ui->StopTutorialOnSpin();
  _ui->StartTutorialOnSpin();
  _ui->OnSpin();
  _machine->Spin(enableAutoSpin);
}

void SlotMachineUI::ResetWin() {
  _ui->SetWin(0);
  // Cleared together with the win, or the next transfer would subtract coins of the old one.
  _transferredWin = 0;
}

void SlotMachineUI::SetupSpinResult(Machine machine, int64_t reward) {
  AddSpinWin(reward);
  SetupSlotMachine(std::move(machine));
}

// A series of free spins transfers again and again, and its win goes on growing.
void SlotMachineUI::TransferWinCoinsToTotalAmount() {
  const int64_t win = GetWin();
  // After a transfer at 100, one at 120 pays 20, and a repeated one at 120 pays 0.
  const int64_t gained = win - std::exchange(_transferredWin, win);
  app::ServiceProvider::userServices->ReceiveWin(gained);
}

void SlotMachineUINullImpl::TryStartSpin(bool enableAutoSpin) {
  if (_machine && _machine->IsReady()) _machine->Spin(enableAutoSpin);
}

ISlotMachineUI& SlotMachineUIController::GetInterface() {
  if (!_interface) _interface = std::make_unique<SlotMachineUI>(ui);
  return *_interface;
}

}  // namespace slot_machine
