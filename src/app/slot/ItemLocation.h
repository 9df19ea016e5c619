#pragma once

#include <string>
#include <vector>

#include "framework/json/Json.h"

namespace app {

// A cell of the reels: the reel, counted from the left, and the row of its window, counted from the top. Rows
// above the window are negative.
struct ItemLocation {
  int reelNumber = 0;
  int windowPos = 0;

  ItemLocation() = default;
  ItemLocation(int reelNumber, int windowPos) : reelNumber(reelNumber), windowPos(windowPos) {}
  explicit ItemLocation(const std::vector<int>& pos);  // [reel, row]

  bool operator==(const ItemLocation&) const = default;
  // By the sum of reel and row: negative when this one comes first.
  int CompareTo(const ItemLocation& other) const {
    return reelNumber + windowPos - (other.reelNumber + other.windowPos);
  }
  static ItemLocation Center(const ItemLocation& a, const ItemLocation& b) {
    return {(a.reelNumber + b.reelNumber) >> 1, (a.windowPos + b.windowPos) >> 1};
  }
  std::string ToString() const;  // "(3, 1)"
};

namespace ExtraSpinActionsParserExtension {

// From an array of pairs [reel, row].
std::vector<ItemLocation> GetLocations(const framework::JsonArray& array);

}  // namespace ExtraSpinActionsParserExtension

}  // namespace app

template <>
struct std::hash<app::ItemLocation> {
  size_t operator()(const app::ItemLocation& location) const {
    return size_t(location.reelNumber ^ location.windowPos);
  }
};
