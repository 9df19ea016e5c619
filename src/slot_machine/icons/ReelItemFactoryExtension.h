#pragma once

#include "slot_machine/reels/IReelWindow.h"

// Reads strips as icons.
namespace slot_machine::ReelItemFactoryExtension {

// An icon for each id; those that a tall one covers besides its first stay empty.
std::vector<engine::Ref<app::IReelItem>> CreateItems(IReelItemFactory& factory,
                                                     const std::vector<int>& itemIds);

struct Range {
  int start, length;
};
// These places of a strip, and as many around them as it takes to cut no tall icon.
Range GetValidRange(const app::IReel& reel, IReelItemFactory& factory, int index, int count);
void GetItems(const app::IReel& reel, IReelItemFactory& factory, int index, int count,
              std::vector<ItemPosition>& result);
int GetHeight(const std::vector<ItemPosition>& items);

}  // namespace slot_machine::ReelItemFactoryExtension
