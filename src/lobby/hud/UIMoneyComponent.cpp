/*
 * Shows an amount that subclasses supply through Amount(), and counts to it whenever the presenter
 * reports a change. The keys also switch their view on and off with the amount.
 */
#include "UIMoneyComponent.h"

namespace lobby {

REGISTER(UIMoneyComponent)
REGISTER(UIKeysComponent)

void UIAmountComponent::Init(Presenter presenter) {
  BaseUIComponent::Init(std::move(presenter));
  _number.Show(label, 0);
  _connections += _presenter->OnMoneyUpdate.Connect([this] { UpdateData(); });
  _connections += _presenter->OnUpdate.Connect([this] { UpdateData(); });
  UpdateData();
}

// The label must be there before it counts.
void UIKeysComponent::Init(Presenter presenter) {
  _connections += presenter->OnUpdate.Connect([this] { view->SetActive(Amount() > 0); });
  UIAmountComponent::Init(std::move(presenter));
}

void UIAmountComponent::UpdateData() {
  // _isKnown stays false without a user, so the first real amount still appears at once.
  if (!_presenter->GetUser()) return;
  const int64_t amount = Amount();
  if (!std::exchange(_isKnown, true))
    _number.Show(label, amount);
  else if (amount != _number.Value())
    _number.CountTo(amount);
}

}  // namespace lobby
