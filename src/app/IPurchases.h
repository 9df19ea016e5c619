#pragma once

#include <functional>
#include <string>

#include "Product.h"
#include "ServiceProvider.h"

namespace app {

// The shop, as the features below it see it. Where nothing is overridden, there is none: it knows no prices
// and has no offers.
class IPurchases : public engine::Object {
 public:
  // The one of the running game.
  static IPurchases& Current();

  virtual bool IsInitialized() const { return false; }                    // the store has told its prices
  virtual const Product& GetProduct(const std::string& productId) const;  // an unknown one is an error
  // Looks for an offer that fits a moment of the game: tells whether it queues a window, and once that is
  // closed, whether the player has bought something.
  virtual void GetPromos(const std::string& eventId, const std::string& extraData,
                         std::function<void(bool promoWindowWasQueued)> onFinish,
                         std::function<void(bool bought)> promoResult);
};

namespace ServiceProvider {
inline constexpr Service<IPurchases> purchasesInterface{"purchases"};
}

}  // namespace app
