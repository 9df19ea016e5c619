#pragma once

#include "app/player/UserServices.h"
#include "app/slot/ISlotMachineSpinParameters.h"

namespace slot_machine {

// Keeps the player's coins right around a spin: takes the bet at once, and takes the server's word over once
// the spin has been shown.
class SpinCoins {
 public:
  void Pay(int64_t bet);  // 0 for a free spin
  void TakeOver(const app::ISlotMachineSpinParameters& spin);

 private:
  uint64_t _version = 0;  // of the player's profile, when the spin had been paid
  std::shared_ptr<const app::SlotUserProfile> _takenOver;
};

}  // namespace slot_machine
