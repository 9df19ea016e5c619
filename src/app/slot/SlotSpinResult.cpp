/*
 * Reads the state of the reels and the result of a spin from JSON, and answers questions about the
 * icons in them.
 */
#include "SlotSpinResult.h"

#include <algorithm>

#include "app/connection/JsonLists.h"
#include "framework/values/Errors.h"

namespace app {

using framework::JsonObject;

SlotState::SlotState(const JsonObject& data) {
  if (!data) throw framework::ArgumentNullError("data");
  isFreeSpinResult = data.GetBoolean("isFreeSpinResult");
  freeSpinsLeft = data.GetInt("freeSpinsLeft");
  offsets = data.GetIntArray("offsets");
  visibleState = ReadLists(data.GetArray("map"));
  extra = data.GetObject("extra");
  // Both lists go by reel, so one index has to fit both: 5 offsets with 4 windows are refused.
  if (offsets.size() != visibleState.size())
    throw framework::ArgumentError("Offsets count and reel map size mismatch.", "data");
}

// The base is built first, so missing data throws there before any field below is read.
SlotSpinResult::SlotSpinResult(const JsonObject& data)
    : SlotState(data),
      reward(data.GetInt64("reward")),
      intrigueReels(data.GetIntArray("intrigueReels")),
      intrigueIcons(ExtraSpinActionsParserExtension::GetLocations(data.GetArray("intrigueIcons", {}))),
      intrigueOffset(data.GetInt("intrigueOffset")) {
  for (const JsonObject& win : data.GetArray("sequences", {}).AsObjects())
    winningLines.push_back(win.ToObject<SlotWinningPayLine>());
}

std::vector<ItemLocation> SlotSpinResult::GetIntrigueIconsForReel(int reel) const {
  // Filters a copy; the record keeps its icons.
  auto icons = intrigueIcons;
  std::erase_if(icons, [reel](const ItemLocation& icon) { return icon.reelNumber != reel; });
  return icons;
}

int SlotMapExtension::GetCountItems(const SlotMap& map, int itemId) {
  // The lambda selects the template overload, which counts over all windows.
  return GetCountItems(map, [itemId](int shown) { return shown == itemId; });
}

}  // namespace app
