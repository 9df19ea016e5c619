#pragma once

#include "slot_machine/reels/IReelWindow.h"

// Reads strips as icons.
namespace slot_machine::ReelItemFactoryExtension {

// Makes an icon for each id. A tall icon stands at its first id; its other places stay empty.
std::vector<engine::Ref<app::IReelItem>> CreateItems(IReelItemFactory& factory,
                                                     const std::vector<int>& itemIds);

struct Range {
  int start, length;
};
// Reads these places of a strip, and as many around them as it takes to cut no tall icon.
Range GetValidRange(const app::IReel& reel, IReelItemFactory& factory, int index, int count);
void GetItems(const app::IReel& reel, IReelItemFactory& factory, int index, int count,
              std::vector<ItemPosition>& result);
int GetHeight(const std::vector<ItemPosition>& items);

}  // namespace slot_machine::ReelItemFactoryExtension
