/*
 * Converts cells of the reels from JSON number pairs and into text.
 */
#include "ItemLocation.h"

#include "framework/values/Errors.h"

namespace app {

ItemLocation::ItemLocation(const std::vector<int>& pos) {
  // Comes before either number is read: a list of one would otherwise be read past its end.
  if (pos.size() != 2) throw framework::ArgumentError("A cell is a pair of reel and row", "pos");
  reelNumber = pos[0];
  windowPos = pos[1];
}

std::string ItemLocation::ToString() const {
  return "(" + std::to_string(reelNumber) + ", " + std::to_string(windowPos) + ")";
}

std::vector<ItemLocation> ExtraSpinActionsParserExtension::GetLocations(const framework::JsonArray& array) {
  std::vector<ItemLocation> locations;
  // A pair of the wrong length throws from here, so no partial list is returned.
  for (int i = 0; i < array.Count(); ++i) locations.emplace_back(array.GetIntArray(i));
  return locations;
}

}  // namespace app
