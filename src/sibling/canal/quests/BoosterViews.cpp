/*
 * Shows how many boosters DwBoosters counts for a card's product. The thanks window clones the
 * same view as the bank card uses, so both show the number alike.
 */
#include "BoosterViews.h"

#include "DwBoosters.h"
#include "ui/FeaturePlace.h"

namespace sibling::canal {

using engine::Ref;
using engine::SceneObject;

REGISTER(DwBankWindowSlotBoosterController)
REGISTER(DwThanksWindowBoosterProvider)
static const ui::PartOfPlace onCard("BankGifts", "magnet/card"), inThanks("Thanks", "magnet/thanks");

void DwBankWindowSlotBoosterController::UpdateData(const app::BankCard& card) {
  const int count = DwBoosters::Current().CountIn(card.productId);
  mainView->SetActive(count > 0);
  amount->SetText("+" + std::to_string(count));
}

engine::Task<Ref<SceneObject>> DwThanksWindowBoosterProvider::AddIcon(
    std::shared_ptr<const app::BankCard> card, Ref<SceneObject> row) {
  // Asked before cloning, so that a purchase without boosters leaves nothing in the row.
  if (DwBoosters::Current().CountIn(card->productId) < 1) co_return nullptr;
  auto& shown = SceneObject::Clone(*model, *row);
  shown.Owner().SetActive(true);
  shown.UpdateData(*card);
  co_return &shown.Owner();
}

}  // namespace sibling::canal
