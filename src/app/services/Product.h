#pragma once

#include <optional>
#include <string>

#include "framework/json/Json.h"

namespace app {

// What a social network asks for a product.
struct BankCardDataOK {
  static std::optional<BankCardDataOK> Parse(const framework::JsonObject& json);

  int price = 0;
  std::string title;
  std::string description;
};

// Something that the store sells.
struct Product {
  Product() = default;
  explicit Product(const framework::JsonObject& json);

  void UpdateLocalizedPrice(std::string price) { localizedPrice = std::move(price); }

  std::string productId;
  float price = 0;             // in dollars
  std::string localizedPrice;  // as the store writes it; empty until it is known
  float price2 = 0;            // in roubles
  float localizedPriceValue = 0;
  int votes = 0;  // the price on another social network
  std::optional<BankCardDataOK> dataOK;
  bool hasCashback = false;
};
using IProduct = Product;

}  // namespace app
