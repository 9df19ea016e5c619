#pragma once

#include <functional>

#include "PromoData.h"
#include "engine/SceneObject.h"
#include "engine/picture/ITextView.h"

namespace commerce {

// Shows an item of the player's inventory. The shop brings the class.
class BaseInventoryItemView : public engine::Component {
 public:
  virtual void Show(int currency, int64_t value) = 0;
  DESCRIBE(BaseInventoryItemView, (Component))
};

// One purchase of an offer. A view leaves out what it doesn't show.
class PromosWindowSlot : public engine::Component {
 public:
  using OnBuyClick = std::function<void(const std::string& productId)>;

  virtual void ShowData(const BankCard& purchase, OnBuyClick onBuyClick);
  void BuyItem() { engine::Fire(_onBuyClick, _purchase.productId); }

  engine::Ref<engine::ITextView> moneyLabel, moneyLabelShadow, oldMoneyLabel, percentageLabel, priceLabel,
      crystalsLabel, packsLabel;
  engine::Ref<engine::SceneObject> packs;                      // only when there are some
  engine::Ref<BaseInventoryItemView> inventoryItemView;        // of the first item
  engine::Ref<BaseInventoryItemView> inventoryItemViewPrefab;  // of each, below the root
  engine::Ref<engine::SceneObject> inventoryItemsRoot;
  DESCRIBE(PromosWindowSlot, (Component), moneyLabel, moneyLabelShadow, oldMoneyLabel, percentageLabel,
           priceLabel, crystalsLabel, packsLabel, packs, inventoryItemView, inventoryItemViewPrefab,
           inventoryItemsRoot, BuyItem)

 private:
  void ShowInventory();

  BankCard _purchase;
  OnBuyClick _onBuyClick;
};

}  // namespace commerce
