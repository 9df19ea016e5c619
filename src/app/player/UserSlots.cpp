/*
 * Answers questions about the lobby's slots by searching the list from the server, which
 * UpdateAvailableSlots replaces as a whole. The pointers handed out lead into that list, so they
 * must not be kept across an update.
 */
#include "UserSlots.h"

#include <algorithm>
#include <ranges>

namespace app {

// A later entry counts more than an earlier one of the same name.
const SlotAvailabilityInfo* UserSlots::GetSlotInfo(std::string_view slotId) const {
  const auto fromLast = _availableSlots | std::views::reverse;
  const auto found = std::ranges::find(fromLast, slotId, &SlotAvailabilityInfo::name);
  return found == fromLast.end() ? nullptr : &*found;
}

// Marks all entries of the name, so the one that GetSlotInfo picks is among them. An unknown name
// changes nothing.
void UserSlots::SetSlotAvaible(std::string_view slotId) {
  for (SlotAvailabilityInfo& slot : _availableSlots)
    if (slot.name == slotId) slot.isAvailable = true;
}

int UserSlots::GetSlotPosition(std::string_view slotId, int defaultValue) const {
  const SlotAvailabilityInfo* slot = GetSlotInfo(slotId);
  return slot ? slot->position : defaultValue;
}

std::string UserSlots::GetSlotName(std::string_view slotId) const {
  const SlotAvailabilityInfo* slot = GetSlotInfo(slotId);
  return slot ? slot->displayName : "";
}

const SlotAvailabilityInfo* UserSlots::GetFirstUpperLevelSlot(int level) const {
  const SlotAvailabilityInfo* first = nullptr;
  // The list needs no order. For level 5 and slots of levels 12, 5, 9 and 9 it finds the first 9.
  for (const SlotAvailabilityInfo& slot : _availableSlots)
    if (slot.level > level && (!first || slot.level < first->level)) first = &slot;
  return first;
}

}  // namespace app
