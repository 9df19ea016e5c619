#include "UIBuyCoinsButtonSwitcher.h"

namespace lobby {

REGISTER(UIBuyCoinsButtonSwitcher)

void UIBuyCoinsButtonSwitcher::OnUpdate() {
  const bool isInSlot = _presenter && _presenter->SlotMachine();
  buyCoinsButton->SetActive(!isInSlot || !vipStatusButton->IsActive());
}

}  // namespace lobby
