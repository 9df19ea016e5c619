#pragma once

#include "CollectionPack.h"

// Rules for players who have all they need to go on but a gold key. Collections of relics bring these.
namespace sibling::canal::GoldKeyUtils {

// The only task asks for a slot for which nothing but a gold key is missing.
bool GoldKeyCondition();
bool CanCollectGoldKey();

// The collection of relics for which the fewest finds are missing. Those for which the player can't find all
// by now don't count, unless there is no other. Without a number there is none.
CollectionPack GetMostEasilyArtifactsCollection();
std::vector<int> GetAllGoldKeyItems();  // the finds that are missing for it
// The first of these finds that helps there; those that a booster has brought come first. 0 when none does.
int GetTargetItem(const std::vector<int>& items, const std::vector<int>& itemsByBuster);

}  // namespace sibling::canal::GoldKeyUtils
