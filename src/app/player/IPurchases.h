#pragma once

#include <string>

#include "app/services/Product.h"
#include "app/services/ServiceProvider.h"

namespace app {

// The shop, as the features below it see it. Where nothing is overridden, there is no shop, and so neither
// prices nor offers.
class IPurchases : public engine::Object {
 public:
  // The shop of the running game.
  static IPurchases& Current();

  virtual bool IsInitialized() const { return false; }                    // the store has told its prices
  virtual const Product& GetProduct(const std::string& productId) const;  // an unknown one is an error
};

namespace ServiceProvider {
inline constexpr Service<IPurchases> purchasesInterface{"purchases"};
}

}  // namespace app
