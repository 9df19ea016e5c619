#pragma once

#include "app/slot/ISlotMachine.h"

namespace slot_machine {

// Where the visible cells lay in the world when this was made.
class IconsPositionsCache {
 public:
  explicit IconsPositionsCache(const app::ISlotMachine& machine);
  engine::Vector3 GetPosition(const app::ItemLocation& location) const;  // the origin for any other cell

 private:
  std::vector<std::vector<engine::Vector3>> _positions;
};

}  // namespace slot_machine
