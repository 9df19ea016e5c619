#pragma once

#include <string>
#include <vector>

#include "app/services/Replaceable.h"

namespace slot_machine {

// The player's duels with others. Where nothing is overridden, there are none.
class IDuels : public app::Replaceable<IDuels> {
 public:
  // Whether the player is in one there: until they have seen what has come of it.
  virtual bool IsFoughtIn(const std::string& /*slot*/) const { return false; }
  // Those that take the place of a slot's own while a duel runs there; else none.
  virtual std::vector<int> BetsOf(const std::string& /*slot*/) const { return {}; }
};

}  // namespace slot_machine
