#pragma once

#include <functional>

#include "app/shop/BankCard.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/picture/TextMesh.h"

namespace commerce {

// Sells one pack of coins: a card of the bank, or a banner beside the cards. The button tells how much it
// costs.
class BaseBankWindowSlot : public engine::Component {
 public:
  using OnBuy = std::function<void(const app::BankCard& card)>;

  virtual void UpdateData(const app::BankCard& card, OnBuy onBuy);
  void Buy() { engine::Fire(_onBuy, _card); }

  engine::Ref<engine::TextMesh> coinsLabel, priceLabel;
  engine::Ref<engine::SceneObject> oldCoins;  // how many there were before
  engine::Ref<engine::TextMesh> oldCoinsLabel;
  DESCRIBE(BaseBankWindowSlot, (Component), coinsLabel, priceLabel, oldCoins, oldCoinsLabel, Buy)

 private:
  app::BankCard _card;
  OnBuy _onBuy;
};

// A part of a card that shows what a feature gives with the coins. It stands on the card or below it.
class AbstractBankWindowSlotComponent : public engine::Component {
 public:
  virtual void UpdateData(const app::BankCard& card) = 0;
  DESCRIBE(AbstractBankWindowSlotComponent, (Component))
};

// One pack of coins in the bank: how many instead of how many, and what comes with them.
class BankWindowSlot : public BaseBankWindowSlot {
 public:
  // The place in the bank chooses the picture.
  void Show(const app::BankCard& card, int index, OnBuy onBuy);

  engine::Ref<engine::TextMesh> percentageLabel, packsLabel;
  engine::Ref<engine::SceneObject> percentage, packs, mostPopular, bestValue;
  std::vector<engine::Ref<engine::SceneObject>> icons;
  DESCRIBE(BankWindowSlot, (BaseBankWindowSlot), percentageLabel, packsLabel, percentage, packs, mostPopular,
           bestValue, icons)
};

}  // namespace commerce
