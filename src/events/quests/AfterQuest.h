#pragma once

#include <source_location>

#include "engine/Task.h"
#include "slot_machine/machine/SlotMachineDriver.h"

namespace events::quests {

// What follows in a slot once its quest is done and celebrated. It stands in the .cpp of what it shows:
//
//   static engine::Task<bool> ShowCompleted(AfterQuest::Machine machine);  // true: it has led the player on
//   static const quests::AfterQuest completed(AfterQuest::last, ShowCompleted);
//
// Steps come by their number. One that fails is reported, and the next follows. Whom none leads on goes back
// to the lobby. The steps hand over the quest's reward, and ask for the profile then.
//
// To the next quest in the same slot lead `Game::SetupQuest` and `machine->UpdateConfiguration()`, to one in
// another slot `Game::LoadSlotScene`.
class AfterQuest {
 public:
  using Machine = engine::Ref<slot_machine::SlotMachineDriver>;
  using Step = engine::Task<bool> (*)(Machine machine);
  static constexpr int last = 100;

  AfterQuest(int number, Step step, std::source_location where = std::source_location::current());

  static bool IsAnything();  // in this project
  static engine::Task<bool> PlayAll(Machine machine);
};

}  // namespace events::quests
