#pragma once

#include <memory>
#include <string>
#include <vector>

#include "app/jackpots/IJackpotData.h"
#include "app/services/Replaceable.h"

namespace slot_machine {

// The jackpot event. Where nothing is overridden, none runs.
class IJackpotEvent : public app::Replaceable<IJackpotEvent> {
 public:
  // Those that take the place of a slot's own, if there are some.
  struct Bets {
    std::vector<int> available, jackpot, betsWindow;
  };
  virtual Bets GetBets() const { return {}; }
  // None in slots that don't take part, and none once the event is over.
  virtual std::vector<std::shared_ptr<const app::IJackpotData>> JackpotsOf(const std::string& /*slot*/) const {
    return {};
  }
};

}  // namespace slot_machine
