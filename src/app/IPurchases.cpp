/*
 * Supplies the shop of the running game, or a plain IPurchases per world when there is none, so
 * callers needn't check for null.
 */
#include "IPurchases.h"

#include "engine/Event.h"
#include "engine/World.h"

namespace app {

static const engine::PerWorld<IPurchases> absent;

IPurchases& IPurchases::Current() {
  IPurchases* shop = ServiceProvider::purchasesInterface.Find();
  return shop ? *shop : *absent;
}

const Product& IPurchases::GetProduct(const std::string& productId) const {
  throw framework::KeyNotFoundError("Product not found: " + productId);
}

void IPurchases::GetPromos(const std::string&, const std::string&, std::function<void(bool)> onFinish,
                           std::function<void(bool)>) {
  // No window is queued, so the callback for its result is left uncalled.
  engine::Fire(onFinish, false);
}

}  // namespace app
