/*
 * Traces a changed icon back to its origin by searching the lists of changed ids in order.
 */
#include "ReelItemSubstitution.h"

#include <algorithm>

#include "engine/TypeInfo.h"

namespace slot_machine {

REGISTER(ReelItemSubstitutionAggregator)
REGISTER(ReelItemOrigins)

int ReelItemOrigins::TryFindSubstituteForItem(int itemId) {
  // The first list with the id decides: with origin 3 for 11 and 12, id 12 gives 3 and id 5 stays
  // 5.
  for (const auto& [origin, changed] : changes)
    if (std::ranges::find(changed, itemId) != changed.end()) return origin;
  return itemId;
}

}  // namespace slot_machine
