#pragma once

#include <functional>

#include "app/services/BankCard.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/picture/TextMesh.h"

namespace commerce {

// One pack of coins in the bank: how many instead of how many, what comes with them, and the price, which is
// the button.
class BankWindowSlot : public engine::Component {
 public:
  using OnBuy = std::function<void(const app::BankCard& card)>;
  // The place in the bank chooses the picture: the further, the more coins it shows.
  void Show(const app::BankCard& card, int index, OnBuy onBuy);
  void Buy() { engine::Fire(_onBuy, _card); }

  engine::Ref<engine::TextMesh> coinsLabel, priceLabel, percentageLabel, oldCoinsLabel, packsLabel;
  engine::Ref<engine::SceneObject> percentage, oldCoins, packs, mostPopular, bestValue;
  std::vector<engine::Ref<engine::SceneObject>> icons;
  DESCRIBE(BankWindowSlot, (Component), coinsLabel, priceLabel, percentageLabel, oldCoinsLabel, packsLabel,
           percentage, oldCoins, packs, mostPopular, bestValue, icons, Buy)

 private:
  app::BankCard _card;
  OnBuy _onBuy;
};

}  // namespace commerce
