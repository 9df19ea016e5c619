#pragma once

#include <optional>
#include <string>
#include <vector>

#include "app/features/Countdown.h"
#include "framework/json/Json.h"

namespace ui {

// What the shop sells in one piece.
struct BankCard {
  struct InventoryPrice {
    std::string currency;
    int64_t value = 0;
    DESCRIBE(InventoryPrice, (), currency, value)
  };
  std::string productId;
  double price = 0;  // in dollars, where the store has none of its own
  int64_t coins = 0;
  int64_t oldCoins = 0;  // that it had before the offer
  int plusPercentage = 0;
  int crystalNumber = 0;
  std::vector<InventoryPrice> inventories = {};
  DESCRIBE(BankCard, (), productId, price, coins, oldCoins, plusPercentage, (crystalNumber, gems),
           inventories)
};

// An offer of some purchases, which may end soon.
struct PromoData {
  int id = 0;
  std::string graphics;  // the name of its view
  std::vector<BankCard> purchases;
  std::optional<app::Countdown> endIn;
  void OnRead(const framework::JsonObject& reply) {
    if (reply.GetInt("endIn", -1) == -1) endIn.reset();
  }
  DESCRIBE(PromoData, (), id, graphics, purchases, endIn)
};

}  // namespace ui
