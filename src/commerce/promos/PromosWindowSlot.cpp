/*
 * Fills whatever labels a slot has from one purchase and keeps that purchase, so that a later
 * click can pass on its product.
 */
#include "PromosWindowSlot.h"

#include "ui/texts/Number.h"

namespace commerce {

REGISTER(PromosWindowSlot)

void PromosWindowSlot::ShowData(const BankCard& purchase, OnBuyClick onBuyClick) {
  // ShowInventory() reads the member, so it is set first.
  _purchase = purchase;
  _onBuyClick = std::move(onBuyClick);
  const auto show = [](const engine::Ref<engine::ITextView>& label, const std::string& text) {
    if (label) label->SetText(text);
  };
  show(moneyLabel, ui::Number(purchase.coins));
  show(moneyLabelShadow, ui::Number(purchase.coins));
  show(oldMoneyLabel, ui::Number(purchase.oldCoins));
  show(percentageLabel, "+" + std::to_string(purchase.plusPercentage) + "%");
  show(priceLabel, GetPriceString(purchase));
  show(crystalsLabel, std::to_string(purchase.crystalNumber));
  show(packsLabel, "+" + std::to_string(purchase.collectionPacks));
  if (packs) packs->SetActive(purchase.collectionPacks > 0);
  ShowInventory();
}

void PromosWindowSlot::ShowInventory() {
  const auto& items = _purchase.inventories;
  // The single view stands for the first item only; with a root and a prefab as well, that item
  // appears in both.
  if (inventoryItemView && !items.empty()) inventoryItemView->Show(items[0].currency, items[0].value);
  if (!inventoryItemViewPrefab || !inventoryItemsRoot) return;
  // The items of the last showing go first, or a second ShowData() would add to them.
  for (engine::SceneObject* shown : inventoryItemsRoot->Children()) shown->Destroy();
  for (const auto& item : items)
    engine::SceneObject::Clone(*inventoryItemViewPrefab, *inventoryItemsRoot).Show(item.currency, item.value);
}

}  // namespace commerce
