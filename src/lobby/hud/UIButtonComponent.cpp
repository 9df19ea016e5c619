/*
 * Turns buttons on and off around the machine's readiness. Updates, bet changes and re-enabling
 * all lead to EnableWhenReady, which starts at most one waiting task; that task asks IsUsable at
 * its end. Presses change the bet through the presenter and tell the listeners.
 */
#include "UIButtonComponent.h"

#include "app/slot/SlotMachineExtension.h"

namespace lobby {

REGISTER(UIBetButtonComponent)
REGISTER(UIMaxBetComponent)

void UIButtonComponent::Init(Presenter presenter) {
  BaseUIComponent::Init(std::move(presenter));
  _connections += _presenter->OnDisableUI.Connect([this] { SetUsable(false); });
  _connections += _presenter->OnEnableUI.Connect([this] { EnableWhenReady(); });
}

// Its object was hidden, and nobody waited meanwhile.
void UIButtonComponent::OnEnable() { EnableWhenReady(); }

void UIButtonComponent::EnableWhenReady() {
  const bool canWait = _presenter && _presenter->SlotMachine() && IsActiveAndEnabled();
  // A call during a wait can be dropped, since the running task reads the bet only when it ends.
  if (canWait && !_waiting.IsRunning()) _waiting = Run(Wait());
}

engine::Task<> UIButtonComponent::Wait() {
  const auto isReady = [this] { return _presenter->SlotMachine()->IsReady(); };
  // A machine that is ready already doesn't make the button flash grey.
  if (!isReady()) SetUsable(false);
  co_await engine::Until(isReady);
  SetUsable(IsUsable());
}

void UIBetButtonComponent::Init(Presenter presenter) {
  UIButtonComponent::Init(std::move(presenter));
  _connections += _presenter->OnUpdate.Connect([this] { EnableWhenReady(); });
  _connections += _presenter->OnBetUpdate.Connect([this] { EnableWhenReady(); });
  EnableWhenReady();
}

bool UIBetButtonComponent::IsUsable() const {
  const app::ISlotMachine& machine = *_presenter->SlotMachine();
  // The plus button stops at the highest bet, the minus button at the lowest.
  return plusButton ? !machine.IsMaxBet() : !app::SlotMachineExtension::IsMinBet(machine);
}

void UIBetButtonComponent::IncreaseBet() {
  _presenter->IncreaseBet();
  for (const auto& listener : betChangeListeners) listener->IncreaseBet();
}

void UIBetButtonComponent::DecreaseBet() {
  _presenter->DecreaseBet(false);
  for (const auto& listener : betChangeListeners) listener->DecreaseBet();
}

void UIMaxBetComponent::SetMaxBet() {
  // This is asked before the bet is set; afterwards it would be the highest in any case and no
  // listener would hear of the raise.
  if (!_presenter->SlotMachine()->IsMaxBet())
    for (const auto& listener : betChangeListeners) listener->IncreaseBet();
  _presenter->SetMaxBet();
}

}  // namespace lobby
