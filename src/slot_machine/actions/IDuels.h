#pragma once

#include <string>
#include <vector>

#include "app/services/Replaceable.h"
#include "engine/Event.h"

namespace slot_machine {

// The player's duels with others. Where nothing is overridden, there are none.
class IDuels : public app::Replaceable<IDuels> {
 public:
  // Those that take the place of a slot's own while a duel runs there; else none.
  virtual std::vector<int> BetsOf(const std::string& /*slot*/) const { return {}; }

  engine::Event<> OnChange;  // one may have begun or ended

  bool isBeingChosen = false;  // on a board that covers the slot
};

}  // namespace slot_machine
