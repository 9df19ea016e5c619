#pragma once

#include <memory>
#include <string>

namespace slot_machine {

// The jackpot event, as the pay table tells of it. Where nothing is overridden, none runs.
class IJackpotEvent {
 public:
  virtual ~IJackpotEvent() = default;
  // That of the running game.
  static IJackpotEvent& Current();
  static void SetCurrent(std::shared_ptr<IJackpotEvent> event);

  virtual double SecondsLeft() const { return 0; }
  virtual bool HasJackpots(const std::string& /*slotName*/) const { return false; }
};

}  // namespace slot_machine
