#pragma once

#include "app/slot/ISlotMachine.h"

namespace slot_machine {

// What a bonus game is played with. Themes add what only they understand.
class IBonusGameDataProvider {
 public:
  virtual ~IBonusGameDataProvider() = default;
  virtual int64_t Reward() const = 0;  // all of it, as far as the server has decided
  virtual int64_t Bet() const = 0;     // for all lines
  virtual std::shared_ptr<app::ISlotMachineSpinParameters> Parameters() const = 0;  // there may be none
};

}  // namespace slot_machine
