#include "AlternativeBetsController.h"

namespace slot_machine {

using Bets = std::vector<int>;

AlternativeBetsController::AlternativeBetsController(std::shared_ptr<const ISlotGameContext> context)
    : _context(std::move(context)),
      _jackpotEvent(_context->GetJackpotEvent().value_or(ISlotGameContext::JackpotEvent())) {}

Bets AlternativeBetsController::GetAvailableBets(const std::string& slotName) const {
  if (!_jackpotEvent.availableBets.empty() && _context->HasEventJackpots(slotName))
    return _jackpotEvent.availableBets;
  return _context->GetDuelBets(slotName);
}

Bets AlternativeBetsController::GetJackpotBets(const std::string& slotName) const {
  return _context->HasEventJackpots(slotName) ? _jackpotEvent.jackpotBets : Bets();
}

Bets AlternativeBetsController::GetBetsWindowBets(const std::string& slotName) const {
  return _context->HasEventJackpots(slotName) ? _jackpotEvent.betsWindowBets : Bets();
}

}  // namespace slot_machine
