/*
 * Looks for runs of a tall icon whose length is not a multiple of its height and replaces them
 * with one-cell pieces in a copy of the reel.
 */
#include "GladiatorsThinner.h"

#include <algorithm>

#include "slot_machine/reels/Reel.h"

namespace themes::gladiators {

REGISTER(GladiatorsThinner)

// None when nobody is broken.
std::shared_ptr<const app::IReel> GladiatorsThinner::GetThinnedReel(const app::IReel& reel, int) {
  std::shared_ptr<slot_machine::Reel> changed;
  const auto at = [&](int index) { return reel.GetItemIdByIndex(index); };
  for (int start = 0; start < reel.Count(); ++start) {
    const int id = at(start);
    if (!std::ranges::count(bigIcons, id) || at(start - 1) == id) continue;
    // With height 3, a run of two icons 2 becomes two icons 12, while a run of six is two whole
    // fighters and stays. Indices may pass the end, as a run is followed from the end of the strip
    // to its beginning.
    int length = 1;
    while (length < reel.Count() && at(start + length) == id) ++length;
    if (length % bigIconHeight == 0) continue;
    if (!changed) changed = std::make_shared<slot_machine::Reel>(reel);
    for (int i = start; i < start + length; ++i) changed->SetItem(i, id + iconIdShift);
  }
  return changed;
}

}  // namespace themes::gladiators
