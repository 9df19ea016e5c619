/*
 * Finds the known name that takes the fewest edits to reach from a mistyped one and words it as a
 * hint. Only one row of the table of edit distances is kept at a time.
 */
#include "Spelling.h"

#include <algorithm>
#include <cctype>
#include <numeric>
#include <utility>

namespace engine {

// How many letters to add, drop or change, whatever their case.
static size_t Distance(std::string_view a, std::string_view b) {
  const auto same = [](unsigned char x, unsigned char y) { return std::tolower(x) == std::tolower(y); };
  std::vector<size_t> row(b.size() + 1);
  std::iota(row.begin(), row.end(), 0);
  for (size_t i = 0; i < a.size(); ++i) {
    // Holds the value up and to the left, which the row has already overwritten.
    size_t diagonal = std::exchange(row[0], i + 1);
    for (size_t j = 0; j < b.size(); ++j)
      diagonal =
          std::exchange(row[j + 1], std::min({row[j] + 1, row[j + 1] + 1, diagonal + !same(a[i], b[j])}));
  }
  return row.back();
}

std::string DidYouMean(std::string_view name, const std::vector<std::string_view>& known) {
  std::string_view nearest;
  // A distance must stay below this: 3 letters allow up to 2 edits, 9 or more up to 4. On a tie
  // the earlier name wins.
  size_t least = std::min<size_t>(name.size() / 3 + 2, 5);
  if (name.size() > 100) return "";
  for (const auto candidate : known)
    if (const size_t distance = Distance(name, candidate); distance < least) {
      least = distance;
      nearest = candidate;
    }
  return nearest.empty() ? "" : " (did you mean " + std::string(nearest) + "?)";
}

}  // namespace engine
