#pragma once

#include "engine/World.h"

namespace slot_machine {

// A celebration, as those see it who wait until the screen is free.
class IProgressableState {
 public:
  virtual ~IProgressableState() = default;
  virtual bool InProgress() = 0;
};

// Waits until the animator of a celebration, or the player, has told of something. One that has nothing to
// tell doesn't hold the slot for ever.
inline engine::Until UntilTold(const bool& isTold, double longest = 15) {
  const double end = engine::World::Current().Now().game + longest;
  return engine::Until([&isTold, end] { return isTold || engine::World::Current().Now().game > end; });
}

}  // namespace slot_machine
