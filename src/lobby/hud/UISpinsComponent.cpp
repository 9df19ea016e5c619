/*
 * Shows the free spins and respins left, and passes the same state to the spin button so that its
 * look changes with the counter. Both components follow their own presenter event.
 */
#include "UISpinsComponent.h"

#include "ui/texts/Number.h"

namespace lobby {

REGISTER(UIFreeSpinsComponent)
REGISTER(UIReSpinsComponent)

void UIFreeSpinsComponent::Init(Presenter presenter) {
  BaseUIComponent::Init(std::move(presenter));
  _connections += _presenter->OnFreeSpinsChange.Connect([this] { UpdateData(); });
}

void UIFreeSpinsComponent::UpdateData() {
  const int count = _presenter->FreeSpinsLeft();
  const std::string& special = _presenter->FreeSpinsSpecialText();
  // A special text keeps the counter visible at 0 spins.
  const bool isShown = count > 0 || !special.empty();
  Owner().SetActive(isShown);
  spinButton->ToFreeSpinsState(isShown);
  // With a label of its own for the special text, the number's label hides at 0. Without one it
  // stays and carries that text itself.
  spinsLabel->Owner().SetActive(count > 0 || !spinsLabelSpecialText);
  spinsLabel->SetText(count > 0 ? ui::Number(count) : special);
  if (!spinsLabelSpecialText) return;
  // Exactly one of the two labels is active: at 3 spins the number, at 0 the special text.
  spinsLabelSpecialText->Owner().SetActive(count <= 0);
  spinsLabelSpecialText->SetText(special);
}

void UIReSpinsComponent::Init(Presenter presenter) {
  BaseUIComponent::Init(std::move(presenter));
  _connections += _presenter->OnReSpinsChange.Connect([this] { UpdateData(); });
}

void UIReSpinsComponent::UpdateData() {
  const int count = _presenter->ReSpinsLeft();
  Owner().SetActive(count > 0);
  spinButton->ToReSpinsState(count > 0);
  spinsLabel->SetText(ui::Number(count));
}

}  // namespace lobby
