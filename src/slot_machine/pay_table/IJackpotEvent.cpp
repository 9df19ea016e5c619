/*
 * Keeps one jackpot event for each world, and makes a default one when it is first asked for
 * without any.
 */
#include "IJackpotEvent.h"

#include "engine/World.h"

namespace slot_machine {

static const engine::PerWorld<std::shared_ptr<IJackpotEvent>> current;

IJackpotEvent& IJackpotEvent::Current() {
  if (!*current) *current = std::make_shared<IJackpotEvent>();
  return **current;
}

void IJackpotEvent::SetCurrent(std::shared_ptr<IJackpotEvent> event) { *current = std::move(event); }

}  // namespace slot_machine
