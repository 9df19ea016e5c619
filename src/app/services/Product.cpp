/*
 * Fills products from the store's JSON.
 */
#include "Product.h"

namespace app {

std::optional<BankCardDataOK> BankCardDataOK::Parse(const framework::JsonObject& json) {
  // Without an "ok" object the product has no card data at all, rather than a card with a price of
  // 0.
  if (!json) return {};
  return BankCardDataOK{json.GetInt("price"), json.GetString("title"), json.GetString("description")};
}

// localizedPriceValue starts as the dollar price, which works because `price` is declared, and so
// set, before it.
Product::Product(const framework::JsonObject& json)
    : productId(json.GetString("productId")),
      price(json.GetFloat("price")),
      price2(json.GetFloat("price_ru")),
      localizedPriceValue(price),
      votes(json.GetInt("votes")),
      dataOK(BankCardDataOK::Parse(json.GetObject("ok"))),
      hasCashback(json.GetBoolean("hasCashBack")) {}

}  // namespace app
