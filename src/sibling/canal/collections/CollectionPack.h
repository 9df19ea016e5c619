#pragma once

#include "DwCollections.h"

namespace sibling::canal {

// An item as the player has it.
struct CollectionItem : DwCollectionItem {
  int64_t count = 0;
  bool isKnown = false;  // it can be had by now
};

enum class CollectionKeyType { None, Usual, Gold };

struct CollectionReward {
  int64_t coins = 0;
  CollectionKeyType key = CollectionKeyType::None;
  DwCollectionItem item;  // a relic; without a number there is none
};

// A collection as the player sees it: what they have of it, and what it brings.
struct CollectionPack {
  int id = 0;
  DwCollectionType type = DwCollectionType::FirstLevel;
  std::string name;
  std::vector<CollectionItem> items;
  CollectionReward reward;

  bool CanCollect() const { return CountMissing() == 0; }
  int CountMissing() const;
  float Progress() const;                      // 0 to 1
  const CollectionItem* FirstMissing() const;  // which can be found, if any; none when nothing is missing
  std::string ButtonTag() const;               // of its drawer

  // All of a level. There are none as long as the server hasn't told.
  static std::vector<CollectionPack> All(DwCollectionType type);
};

}  // namespace sibling::canal
