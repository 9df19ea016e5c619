#pragma once

#include "CollectionPack.h"

namespace sibling::canal {

// Which finds and relics the canal's people ask for.
bool IsActiveInTasksPack(const CollectionPack& pack);

// What can be collected comes first, then what somebody asks for, and of these what lacks least. The window
// shows only the latter where the player wants it so.
std::vector<CollectionPack> SortCollectionPacks(std::vector<CollectionPack> packs);
float GetCollectionPackOrder(const CollectionPack& pack, bool isActiveInTasks);

}  // namespace sibling::canal
