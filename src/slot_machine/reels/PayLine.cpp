/*
 * Switches a drawn line and its marks on or off, and builds the names that testers read from the
 * names of the marks' objects.
 */
#include "PayLine.h"

#include <algorithm>

#include "engine/SceneObject.h"

namespace slot_machine {

REGISTER(PayLineSlot)
REGISTER(PayLine)

void PayLineSlot::Activate(bool active) { Owner().SetActive(active); }

void PayLine::Activate(bool active, bool withSlots) {
  (line ? *line : Owner()).SetActive(active);
  if (!withSlots) return;
  for (const auto& slot : lineSlots) slot->Activate(active);
}

std::string PayLine::GetLineGeomertryString() const {
  std::string names;
  for (const auto& slot : lineSlots) names += slot->Owner().name;
  return names;
}

std::string PayLine::GetLineName(bool includeColumns, int slotsCount) const {
  std::string rows, columns;
  for (const auto& slot : lineSlots) {
    const std::string& name = slot->Owner().name;
    rows += name.empty() ? '_' : name[0];
    columns += name.size() == 2 ? name[1] : '_';
  }
  rows.resize(std::min(rows.size(), size_t(std::max(slotsCount, 1))));
  return "#" + std::to_string(lineId) + " [" + rows + "] " + (includeColumns ? columns : "");
}

}  // namespace slot_machine
