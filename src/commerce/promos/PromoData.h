#pragma once

#include <algorithm>
#include <optional>
#include <string>
#include <vector>

#include "app/features/Countdown.h"
#include "app/shop/IPurchases.h"
#include "framework/json/Json.h"

namespace commerce {

using app::BankCard;

// An offer of some purchases, which may end soon.
struct PromoData {
  int id = 0;
  std::string graphics;  // the name of its view
  std::vector<BankCard> purchases;
  std::optional<app::Countdown> endIn;
  uint64_t madeAt = app::IPurchases::Current().Moment();  // when the server was asked for it
  // Something in it was bought since.
  bool IsOver() const {
    return std::ranges::any_of(purchases, [this](const BankCard& card) {
      return app::IPurchases::Current().WasBoughtSince(madeAt, card.productId);
    });
  }
  void OnRead(const framework::JsonObject& reply) {
    if (reply.GetInt("endIn", -1) == -1) endIn.reset();
    for (BankCard& card : purchases)  // the store may write its price otherwise
      if (const BankCard* sold = app::IPurchases::Current().FindProduct(card.productId))
        card.UpdateLocalizedPrice(sold->localizedPrice);
  }
  DESCRIBE(PromoData, (), id, graphics, purchases, endIn)
};

}  // namespace commerce
