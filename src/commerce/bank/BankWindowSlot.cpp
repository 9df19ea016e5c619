/*
 * Fills a card or a selling banner from a BankCard. UpdateData sets what both have in common and
 * passes the card on to the parts that features add; Show adds what a card of the grid has
 * besides.
 */
#include "BankWindowSlot.h"

#include <algorithm>

#include "engine/SceneObject.h"
#include "ui/texts/Number.h"

namespace commerce {

using namespace engine;

REGISTER(BaseBankWindowSlot)
REGISTER(BankWindowSlot)

static void ShowIf(bool isShown, const Ref<SceneObject>& view, const Ref<TextMesh>& label,
                   const std::string& text) {
  if (view) view->SetActive(isShown);
  if (label) label->SetText(text);
}

void BaseBankWindowSlot::UpdateData(const app::BankCard& card, OnBuy onBuy) {
  // A copy, so that Buy can hand the pack over after the caller's list has been rebuilt.
  _card = card;
  _onBuy = std::move(onBuy);
  coinsLabel->SetText(ui::Number(card.coins));
  priceLabel->SetText(app::GetPriceString(card));
  ShowIf(card.oldCoins > 0, oldCoins, oldCoinsLabel, ui::Number(card.oldCoins));
  for (const auto& part : Owner().FindAll<AbstractBankWindowSlotComponent>(SceneObject::Among::All))
    part->UpdateData(card);
}

void BankWindowSlot::Show(const app::BankCard& card, int index, OnBuy onBuy) {
  UpdateData(card, std::move(onBuy));
  ShowIf(card.plusPercentage > 0, percentage, percentageLabel,
         "+" + std::to_string(card.plusPercentage) + "%");
  ShowIf(card.collectionPacks > 0, packs, packsLabel, "+" + std::to_string(card.collectionPacks));
  // A pack that is both wears the sign of the best value alone.
  ShowIf(card.isMostPopular && !card.isBestValue, mostPopular, nullptr, "");
  ShowIf(card.isBestValue, bestValue, nullptr, "");
  const int last = int(icons.size()) - 1;
  // Places beyond the pictures share the last one: with four icons, index 5 shows icon 3. Without
  // icons the loop doesn't run.
  for (int i = 0; i <= last; ++i) icons[size_t(i)]->SetActive(i == std::min(index, last));
}

}  // namespace commerce
