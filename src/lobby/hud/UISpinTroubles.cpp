#include "UISpinTroubles.h"

#include "app/connection/CommandReply.h"
#include "slot_machine/machine/SlotScreenEvents.h"

namespace lobby {

REGISTER(UISpinTroubles)

void UISpinTroubles::Init(Presenter presenter) {
  BaseUIComponent::Init(std::move(presenter));
  _connections += _presenter->OnSpin.Connect([this] { WarnIfPoor(); });
  _connections += slot_machine::SlotScreenEvents::Current().SpinFailed.Connect(
      [this](const app::ISlotMachine& machine, const std::string& error) {
        if (&machine != _presenter->SlotMachine().Get()) return;
        failure->SetText(app::CommandReply::Explain(error));
        failure->Owner().Parent()->SetActive(true);
      });
}

void UISpinTroubles::WarnIfPoor() {
  const bool costs = _presenter->SlotMachine()->FreeSpinsLeft() <= 0;
  if (costs && _presenter->Money() < _presenter->CurrentBet()) noCoins->SetActive(true);
}

// Auto-spin ends when the coins do.
void UISpinTroubles::OnUpdate() {
  if (!_presenter || !_presenter->SlotMachine()) return;
  app::ISlotMachine& machine = *_presenter->SlotMachine();
  if (std::exchange(_isAutoSpin, machine.IsAutoSpin()) && !machine.IsAutoSpin()) WarnIfPoor();
  trouble->SetEnabled(machine.MachineLock().IsLocked());
}

}  // namespace lobby
