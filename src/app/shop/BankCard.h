#pragma once

#include <cstdint>
#include <vector>

#include "Product.h"

namespace app {

// What the shop sells in one piece, and all that the player gets for it.
struct BankCard : Product {
  struct InventoryPrice {
    int currency = 0;  // the item's id
    int64_t value = 0;
    DESCRIBE(InventoryPrice, (), currency, value)
  };

  int64_t coins = 0;
  int64_t oldCoins = 0;  // that it had before the offer
  int plusPercentage = 0;
  bool isMostPopular = false;
  bool isBestValue = false;
  bool isPromo = false;  // not for the bank's window
  int collectionPacks = 0;
  int plantBoxType = 0;
  int plantBoxNumber = 0;
  int crystalNumber = 0;
  bool showWindow = false;  // the player is thanked for the purchase
  std::vector<InventoryPrice> inventories = {};

  // The store's own price; it tells nothing by an empty one or "0".
  void UpdateLocalizedPrice(const std::string& text) {
    if (!text.empty() && text != "0") localizedPrice = text;
  }
  // Takes over what a newer card of the same product gives, and keeps what it costs.
  void UpdateDataWithoutPrices(const BankCard& card);

  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(BankCard, (Product), coins, oldCoins, plusPercentage, isMostPopular, isBestValue, collectionPacks,
           plantBoxType, plantBoxNumber, (crystalNumber, gems), (showWindow, show_window), inventories)
};

// The price as buttons show it: that of the store, or of the payment page while purchases go through it.
std::string GetPriceString(const Product& product);
std::string GetPriceString(float dollars);

}  // namespace app
