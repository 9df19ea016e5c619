#pragma once

#include "ISlotGameContext.h"
#include "app/slot/SlotConfiguration.h"

namespace slot_machine {

// Lets a running jackpot event, or else a duel, replace the bets of a slot. The bets of
// the event are read once, when the slot is opened.
class AlternativeBetsController : public app::IAlternativeBets {
 public:
  explicit AlternativeBetsController(std::shared_ptr<const ISlotGameContext> context);

  std::vector<int> GetAvailableBets(const std::string& slotName) const override;
  std::vector<int> GetJackpotBets(const std::string& slotName) const override;
  std::vector<int> GetBetsWindowBets(const std::string& slotName) const override;

 private:
  bool HasEvent(const std::string& slotName) const;

  std::shared_ptr<const ISlotGameContext> _context;
  IJackpotEvent::Bets _eventBets;
};

}  // namespace slot_machine
