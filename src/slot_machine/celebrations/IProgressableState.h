#pragma once

namespace slot_machine {

// A celebration, as those see it who wait until the screen is free.
class IProgressableState {
 public:
  virtual ~IProgressableState() = default;
  virtual bool InProgress() = 0;
};

}  // namespace slot_machine
