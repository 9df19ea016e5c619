/*
 * Keeps one store for each world, made as a plain IPurchases on first use if none was set.
 */
#include "IPurchases.h"

#include <fmt/format.h>

#include "engine/World.h"

namespace ui {

static const engine::PerWorld<std::shared_ptr<IPurchases>> current;

IPurchases& IPurchases::Current() {
  if (!*current) *current = std::make_shared<IPurchases>();
  return **current;
}
void IPurchases::SetCurrent(std::shared_ptr<IPurchases> purchases) { *current = std::move(purchases); }

std::string IPurchases::GetPriceString(const BankCard& product) const {
  // Two decimals at all times: 4.5 becomes "$4.50".
  return fmt::format("${:.2f}", product.price);
}

}  // namespace ui
