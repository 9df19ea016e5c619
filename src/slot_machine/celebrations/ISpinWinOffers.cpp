/*
 * Keeps the offers of each world; Current creates the plain ones when none are set, also after
 * SetCurrent(nullptr).
 */
#include "ISpinWinOffers.h"

#include "engine/World.h"

namespace slot_machine {

static const engine::PerWorld<std::shared_ptr<ISpinWinOffers>> current;

ISpinWinOffers& ISpinWinOffers::Current() {
  if (!*current) *current = std::make_shared<ISpinWinOffers>();
  return **current;
}

void ISpinWinOffers::SetCurrent(std::shared_ptr<ISpinWinOffers> offers) { *current = std::move(offers); }

}  // namespace slot_machine
