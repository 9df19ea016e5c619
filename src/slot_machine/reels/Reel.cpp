/*
 * Reads and writes a strip of icon ids as a ring; strips built on the same list see each other's
 * changes.
 */
#include "Reel.h"

#include <algorithm>

namespace slot_machine {

Reel::Reel(const app::IReel& strip)
    : _items(std::make_shared<std::vector<int>>(strip.GetItems(0, strip.Count()))) {}

std::vector<int> Reel::GetItems(int index, int count) const {
  std::vector<int> items(size_t(std::max(count, 0)));
  for (int& item : items) item = At(index++);
  return items;
}

void Reel::ReplaceAll(int oldItemId, int newItemId) { std::ranges::replace(*_items, oldItemId, newItemId); }

void Reel::SetItems(int index, const std::vector<int>& items) {
  for (const int item : items) At(index++) = item;
}

// Position -1 on 9 places becomes 8. An empty strip leaves the index as it is, and At then throws.
int Reel::NormalizeIndex(int index, int count) {
  if (count == 0) return index;
  const int rest = index % count;
  return rest < 0 ? rest + count : rest;
}

}  // namespace slot_machine
