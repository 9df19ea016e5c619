/*
 * Shows on a bank card the number that DwBoosters counts for its product, and hides the view at 0,
 * which is also the count while the boosters aren't running.
 */
#include "DwBankWindowSlotBoosterController.h"

#include "DwBoosters.h"
#include "ui/FeaturePlace.h"

namespace sibling::canal {

REGISTER(DwBankWindowSlotBoosterController)
static const ui::PartOfPlace onCard("BankCard", "magnet/card");

void DwBankWindowSlotBoosterController::UpdateData(const app::BankCard& card) {
  const int count = DwBoosters::Current().CountIn(card.productId);
  mainView->SetActive(count > 0);
  amount->SetText("+" + std::to_string(count));
}

}  // namespace sibling::canal
