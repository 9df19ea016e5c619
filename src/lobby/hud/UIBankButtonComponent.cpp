/*
 * Shows the bank button only where a bank window is registered, and switches its glow with every
 * change of the balance or the machine.
 */
#include "UIBankButtonComponent.h"

#include "app/slot/SlotMachineExtension.h"
#include "ui/windows/WindowManager.h"

namespace lobby {

REGISTER(UIBankButtonComponent)

static constexpr int fewBets = 5;

void UIBankButtonComponent::Init(Presenter presenter) {
  BaseUIComponent::Init(std::move(presenter));
  Owner().SetActive(ui::WindowManager::Current().IsWindowRegistered(ui::WindowType::BankWindow));
  _connections += _presenter->OnMoneyUpdate.Connect([this] { UpdateData(); });
  _connections += _presenter->OnUpdate.Connect([this] { UpdateData(); });
  UpdateData();
}

void UIBankButtonComponent::UpdateData() {
  const auto& machine = _presenter->SlotMachine();
  // The glow keeps its last state until both the minimum bet and the player are known.
  if (!machine || !machine->HasConfiguration() || !_presenter->GetUser()) return;
  // With a minimum bet of 100 it glows at 499 coins and no longer at 500.
  fX->SetActive(_presenter->Money() < fewBets * app::SlotMachineExtension::GetMinBet(*machine));
}

}  // namespace lobby
