#pragma once

#include <memory>
#include <vector>

#include "events/quests/SlotXQuest.h"
#include "lobby/loading/SceneLoader.h"

// The way from anywhere into the quest of a slot. The player sees first what is to be done there.
namespace sibling::canal::QuestStartWindowLauncher {

// In the park the slot is downloaded first where needed. Who plays another one may have something to lose.
void ShowQuestStart(int slotId);
// For a slot that is there: the loader opens it.
void ShowQuestStartWithSceneLoad(int slotId, lobby::SceneLoader& loader);
// Where this one can be found. All that its drawer lacks shines there.
void ShowQuestStartForItem(int itemId);
void ShowQuestStartForItems(int slotId, const std::vector<int>& items,
                            std::function<void()> onClose = nullptr);

// Shows a quest; true when the player wants to play it.
engine::Task<bool> AskToPlay(std::shared_ptr<events::quests::SlotXQuest> quest);

}  // namespace sibling::canal::QuestStartWindowLauncher
