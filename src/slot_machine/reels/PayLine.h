#pragma once

#include <string>
#include <vector>

#include "engine/Component.h"
#include "engine/Geometry.h"

namespace slot_machine {

// Marks the cell in which a line crosses a reel.
class PayLineSlot : public engine::Component {
 public:
  void Activate(bool active);

  engine::Color color;
  DESCRIBE(PayLineSlot, (Component), color)
};

// A line as it is drawn over the reels.
class PayLine : public engine::Component {
 public:
  void Activate(bool active, bool withSlots);
  // For testers: "#7 [010] 123", from the names of the cells' marks.
  std::string GetLineName(bool includeColumns, int slotsCount) const;
  std::string GetLineGeomertryString() const;

  int lineId = 0;                                   // in the pay lines of the slot
  engine::Ref<engine::SceneObject> line;            // without one the component's own object is the line
  std::vector<engine::Ref<PayLineSlot>> lineSlots;  // by reel
  engine::Color color;
  DESCRIBE(PayLine, (Component), lineId, line, lineSlots, color)
};

}  // namespace slot_machine
