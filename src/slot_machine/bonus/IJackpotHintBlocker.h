#pragma once

namespace slot_machine {

// What keeps news of jackpots off the screen while it is shown.
class IJackpotHintBlocker {
 public:
  virtual ~IJackpotHintBlocker() = default;
  virtual bool IsBlocking() const = 0;
};

}  // namespace slot_machine
