/*
 * Turns a JSON array of lists into reel strips, one strip per list, and reads each strip as a
 * loop.
 */
#include "SlotReels.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "app/connection/JsonLists.h"
#include "framework/values/Errors.h"

namespace app {

SlotReels::SlotReels(const framework::JsonArray& array) {
  if (!array) throw framework::ArgumentNullError("array");
  for (auto& strip : ReadLists(array)) _reels.push_back(std::make_shared<Reel>(std::move(strip)));
}

SlotReels::Reel::Reel(std::vector<int> items) : _items(std::move(items)) {
  // GetItemIdByIndex divides by the count, so an empty strip must not come to exist.
  if (_items.empty()) throw framework::ArgumentNullError("reel");
}

// Before its start the strip counts on as a mirror image: -1 is the same as 1.
int SlotReels::Reel::GetItemIdByIndex(int index) const { return _items[size_t(std::abs(index % Count()))]; }

// Each index wraps by itself: on a strip of 5, index 3 and count 4 give positions 3, 4, 0 and 1.
std::vector<int> SlotReels::Reel::GetItems(int index, int count) const {
  std::vector<int> items;
  for (int i = 0; i < count; ++i) items.push_back(GetItemIdByIndex(index + i));
  return items;
}

void SlotReels::Reel::ReplaceAll(int oldItemId, int newItemId) {
  std::ranges::replace(_items, oldItemId, newItemId);
}

}  // namespace app
