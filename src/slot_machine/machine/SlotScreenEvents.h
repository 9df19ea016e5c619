#pragma once

#include "app/slot/ISlotMachine.h"

namespace slot_machine {

// Moments of a slot's screen, for parts of the game that the machine doesn't know: reminders, windows, timed
// events.
class SlotScreenEvents {
 public:
  static SlotScreenEvents& Current();

  engine::Event<app::ISlotMachine&> Opened;    // while the cover still lies over the slot
  engine::Event<app::ISlotMachine&> Unopened;  // the server keeps refusing; the machine goes on trying
  // With the error, which CommandReply::Explain turns into a sentence.
  engine::Event<app::ISlotMachine&, const std::string&> SpinFailed;
  engine::Event<app::ISlotMachine&> FreeSpinsStarted;
  engine::Event<app::ISlotMachine&> FreeSpinsEnded;
  engine::Event<> CelebrationSkipped;  // the player wants to go on
};

}  // namespace slot_machine
