/*
 * Reads a handmade list of icon ids as a ring, so that an index may lie beyond either end.
 */
#include "SlotReel.h"

#include <algorithm>

#include "Reel.h"
#include "engine/TypeInfo.h"
#include "framework/values/Errors.h"

namespace slot_machine {

REGISTER(SlotReel)

int SlotReel::GetItemIdByIndex(int index) const {
  if (items.empty()) throw framework::InvalidOperationError("Reel not initialized with items.");
  return items[size_t(Reel::NormalizeIndex(index, Count()))];
}

// From {1, 2, 3}, index 2 and count 2 give {3, 1}. With an empty strip it throws as soon as count
// is above 0.
std::vector<int> SlotReel::GetItems(int index, int count) const {
  std::vector<int> result;
  for (int i = 0; i < count; ++i) result.push_back(GetItemIdByIndex(index + i));
  return result;
}

void SlotReel::ReplaceAll(int oldItemId, int newItemId) { std::ranges::replace(items, oldItemId, newItemId); }

}  // namespace slot_machine
