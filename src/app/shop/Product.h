#pragma once

#include <optional>
#include <string>

#include "framework/json/Json.h"

namespace app {

// What a social network asks for a product.
struct BankCardDataOK {
  int price = 0;
  std::string title;
  std::string description;
  DESCRIBE(BankCardDataOK, (), price, title, description)
};

// Something that the store sells.
struct Product {
  void UpdateLocalizedPrice(std::string price) { localizedPrice = std::move(price); }

  std::string productId;
  float price = 0;                  // in dollars
  std::string localizedPrice = {};  // as the store writes it; empty until it is known
  float price2 = 0;                 // in roubles
  float localizedPriceValue = 0;
  int votes = 0;  // the price on another social network
  std::optional<BankCardDataOK> dataOK = {};
  bool hasCashback = false;
  void OnRead(const framework::JsonObject&) { localizedPriceValue = price; }
  DESCRIBE(Product, (), productId, price, (price2, price_ru), votes, (dataOK, ok), (hasCashback, hasCashBack))
};
using IProduct = Product;

}  // namespace app
