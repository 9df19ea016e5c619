/*
 * Looks for runs of a tall icon that don't make up whole icons and replaces each of their cells by
 * the icon's piece, on a copy.
 */
#include "TallIconsThinner.h"

#include <algorithm>

#include "Reel.h"
#include "engine/TypeInfo.h"

namespace slot_machine {

REGISTER(TallIconsThinner)

// None when all are whole.
std::shared_ptr<const app::IReel> TallIconsThinner::GetThinnedReel(const app::IReel& reel, int) {
  std::shared_ptr<Reel> changed;
  const auto at = [&](int index) { return reel.GetItemIdByIndex(index); };
  for (int start = 0; start < reel.Count(); ++start) {
    const auto icon = std::ranges::find(tallIcons, at(start));
    // A run counts from its first cell, even across the strip's end. A strip of one icon
    // throughout has no first cell and stays.
    if (icon == tallIcons.end() || at(start - 1) == *icon) continue;
    int length = 1;
    while (length < reel.Count() && at(start + length) == *icon) ++length;
    if (length % height == 0) continue;
    if (!changed) changed = std::make_shared<Reel>(reel);
    for (int i = start; i < start + length; ++i)
      changed->SetItem(i, pieces.at(size_t(icon - tallIcons.begin())));
  }
  return changed;
}

}  // namespace slot_machine
