#pragma once

#include <vector>

#include "lobby/loading/SceneLoader.h"

// The way from anywhere into the quest of a slot.
namespace sibling::canal::QuestStartWindowLauncher {

// In the park the slot is downloaded first where that is needed.
void ShowQuestStart(int slotId);
// For a slot that is there: the loader opens it.
void ShowQuestStartWithSceneLoad(int slotId, lobby::SceneLoader& loader);
void ShowQuestStartForItem(int itemId);  // where this one can be found
void ShowQuestStartForItems(int slotId, const std::vector<int>& items);

}  // namespace sibling::canal::QuestStartWindowLauncher
