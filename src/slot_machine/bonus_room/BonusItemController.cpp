/*
 * Stores the count and writes it on the label, so both change together.
 */
#include "BonusItemController.h"

namespace slot_machine {

REGISTER(BonusItemController)

void BonusItemController::SetItemsCount(int count) {
  _itemsCount = count;
  itemsCountLabel->SetText(std::to_string(count));
}

}  // namespace slot_machine
