/*
 * Picks a slot's bets from the event when the slot has event jackpots; otherwise it gives the
 * duel's bets, or none for the jackpot and the bets window.
 */
#include "AlternativeBetsController.h"

namespace slot_machine {

using Bets = std::vector<int>;

// The bets are read through the member because the argument has already been moved from.
AlternativeBetsController::AlternativeBetsController(std::shared_ptr<const ISlotGameContext> context)
    : _context(std::move(context)), _eventBets(_context->GetEventBets()) {}

bool AlternativeBetsController::HasEvent(const std::string& slotName) const {
  return !_context->GetEventJackpots(slotName).empty();
}

Bets AlternativeBetsController::GetAvailableBets(const std::string& slotName) const {
  // An event without bets of its own falls through to the duel.
  if (!_eventBets.available.empty() && HasEvent(slotName)) return _eventBets.available;
  return _context->GetDuelBets(slotName);
}

Bets AlternativeBetsController::GetJackpotBets(const std::string& slotName) const {
  return HasEvent(slotName) ? _eventBets.jackpot : Bets();
}

Bets AlternativeBetsController::GetBetsWindowBets(const std::string& slotName) const {
  return HasEvent(slotName) ? _eventBets.betsWindow : Bets();
}

}  // namespace slot_machine
