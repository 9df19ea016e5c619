/*
 * Places the active children of an object in rows of cells, at the start and whenever Reposition
 * is called. Items picks them and, with sortByName, sorts them by ComesBefore, which compares runs
 * of digits as numbers. Reposition turns each index into a column and a row; nothing is remembered
 * between two calls.
 */
#include "Grid.h"

#include <algorithm>
#include <cctype>
#include <string_view>

namespace engine {

REGISTER(Grid)

static std::string_view TakeDigits(std::string_view& text) {
  const auto end = std::ranges::find_if_not(text, [](unsigned char each) { return std::isdigit(each); });
  std::string_view digits = text.substr(0, size_t(end - text.begin()));
  text.remove_prefix(digits.size());
  // Without leading zeros the longer run is the larger number: "010" leaves "10", which beats "9"
  // by its size alone. Zero becomes empty, like no digits at all.
  digits.remove_prefix(std::min(digits.find_first_not_of('0'), digits.size()));
  return digits;
}

// Numbers within the names count by their value.
static bool ComesBefore(std::string_view a, std::string_view b) {
  while (!a.empty() && !b.empty()) {
    const std::string_view x = TakeDigits(a), y = TakeDigits(b);
    if (x.size() != y.size()) return x.size() < y.size();
    if (x != y) return x < y;
    if (a.empty() || b.empty()) break;
    if (a[0] != b[0]) return a[0] < b[0];
    a.remove_prefix(1);
    b.remove_prefix(1);
  }
  return a.size() < b.size();
}

std::vector<SceneObject*> Grid::Items() const {
  auto items = Owner().Children();
  std::erase_if(items, [](const SceneObject* item) { return !item->IsActive(); });
  if (sortByName)
    std::ranges::stable_sort(items, ComesBefore,
                             [](const SceneObject* item) { return std::string_view(item->name); });
  return items;
}

void Grid::Reposition() {
  const auto items = Items();
  const int count = int(items.size()), rowLength = columns > 0 ? columns : count;
  const float length = cellWidth * float(std::min(rowLength, count));
  const float scale = longest > 0 && length > longest ? longest / length : 1;
  for (int index = 0; index < count; ++index) {
    const int column = index % rowLength, row = index / rowLength;
    // Of 5 items in 3 columns the second row has 2: last is 1 and middle 0.5, so they stand half a
    // cell left and right of the origin.
    const int last = std::min(rowLength, count - row * rowLength) - 1;
    const float middle = isCentered ? float(last) / 2 : 0;
    Transform& place = items[size_t(index)]->transform;
    place.SetPosition(Vector2{(float(column) - middle) * cellWidth, -float(row) * cellHeight} * scale);
    // Also sets 1, so that shrunken items grow back once the row fits.
    if (longest > 0) place.SetScale(scale);
  }
}

}  // namespace engine
