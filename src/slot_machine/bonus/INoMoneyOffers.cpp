/*
 * Holds the offers of each world, and makes the base class, which calls next at once, while none
 * are set.
 */
#include "INoMoneyOffers.h"

#include "engine/World.h"

namespace slot_machine {

static const engine::PerWorld<std::shared_ptr<INoMoneyOffers>> current;

INoMoneyOffers& INoMoneyOffers::Current() {
  if (!*current) *current = std::make_shared<INoMoneyOffers>();
  return **current;
}

void INoMoneyOffers::SetCurrent(std::shared_ptr<INoMoneyOffers> offers) { *current = std::move(offers); }

}  // namespace slot_machine
