#pragma once

#include <string>

#include "app/services/Replaceable.h"

namespace slot_machine {

// The jackpot event, as the pay table tells of it. Where nothing is overridden, none runs.
class IJackpotEvent : public app::Replaceable<IJackpotEvent> {
 public:
  virtual double SecondsLeft() const { return 0; }
  virtual bool HasJackpots(const std::string& /*slotName*/) const { return false; }
};

}  // namespace slot_machine
