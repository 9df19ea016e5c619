/*
 * Finds the registered shop, or falls back on a plain IPurchases per world, so that callers of
 * Current needn't check for null.
 */
#include "IPurchases.h"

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

}  // namespace app
