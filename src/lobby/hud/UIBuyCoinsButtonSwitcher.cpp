/*
 * On each update, hides the coins button only if a slot is open and vipStatus holds a touch item.
 */
#include "UIBuyCoinsButtonSwitcher.h"

#include "engine/touch/TouchItem.h"

namespace lobby {

REGISTER(UIBuyCoinsButtonSwitcher)

void UIBuyCoinsButtonSwitcher::OnUpdate() {
  const bool isInSlot = _presenter && _presenter->SlotMachine();
  buyCoinsButton->SetActive(!isInSlot || !vipStatus->Find<engine::TouchItem>());
}

}  // namespace lobby
