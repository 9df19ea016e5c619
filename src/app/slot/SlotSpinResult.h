#pragma once

#include <cstdint>
#include <vector>

#include "IExtraContainer.h"
#include "ItemLocation.h"

namespace app {

// Where the reels stand and what they show.
struct SlotMap {
  std::vector<int> offsets;                    // by reel: the strip position in the top row
  std::vector<std::vector<int>> visibleState;  // icon ids by reel, from the top row down

  int ReelCount() const { return int(offsets.size()); }
  int GetIndexOnReel(int reel) const { return offsets.at(size_t(reel)); }
  const std::vector<int>& GetReelWindowState(int reel) const { return visibleState.at(size_t(reel)); }
};

struct SlotResult {
  bool isFreeSpinResult = false;
  int freeSpinsLeft = 0;
};

// What a machine shows at rest, as the server keeps it.
struct SlotState : SlotMap, SlotResult, IExtraContainer {
  SlotState() = default;
  explicit SlotState(const framework::JsonObject& data);
};

struct SlotWinningPayLine {
  bool leftToRight = true;  // the matching icons are counted from the first reel
  std::vector<int> line;    // the row of the winning cell, by reel
  int64_t reward = 0;
  int matchIcons = 0;
  int lineId = 0;  // in the pay lines in force
  DESCRIBE(SlotWinningPayLine, (), (leftToRight, ltr), line, reward, (matchIcons, matches), lineId)
};

// What one spin, or one respin that followed from it, came to.
struct SlotSpinResult : SlotState {
  SlotSpinResult() = default;
  explicit SlotSpinResult(const framework::JsonObject& data);

  std::vector<ItemLocation> GetIntrigueIconsForReel(int reel) const;

  int64_t reward = 0;
  std::vector<SlotWinningPayLine> winningLines;
  std::vector<int> intrigueReels;  // reels that stop later, to thrill the player
  std::vector<ItemLocation> intrigueIcons;
  int intrigueOffset = 0;
};

// What everybody but its maker gets to see of a record.
using ISlotMap = const SlotMap;
using ISlotResult = const SlotResult;
using ISlotState = const SlotState;
using ISlotWinningPayLine = const SlotWinningPayLine;
using ISlotSpinResult = const SlotSpinResult;

namespace SlotMapExtension {

// How many cells show the icon.
int GetCountItems(const SlotMap& map, int itemId);

template <class Predicate>
int GetCountItems(const SlotMap& map, const Predicate& predicate) {
  int count = 0;
  for (const auto& window : map.visibleState) count += int(std::ranges::count_if(window, predicate));
  return count;
}

}  // namespace SlotMapExtension

}  // namespace app
