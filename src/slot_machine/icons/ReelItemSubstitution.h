#pragma once

#include "engine/Component.h"

namespace slot_machine {

// Shows other icons in place of some while a reel spins.
class ReelItemSubstitution : public engine::Component {
 public:
  virtual int TryFindSubstituteForItem(int itemId) = 0;  // the id itself when there is none
  DESCRIBE(ReelItemSubstitution, (Component))
};

}  // namespace slot_machine
