#include "QuestStartWindowLauncher.h"

#include "app/services/ISlotGameInterface.h"
#include "app/slot/ISlotGameCommands.h"
#include "engine/World.h"
#include "sibling/canal/map/DwLobbyMap.h"

namespace sibling::canal {

using events::quests::SlotXQuest;

// The slot moves the quest on while it is played; the park's own stays as it is.
static std::shared_ptr<SlotXQuest> FindQuest(int slotId) {
  const DwSlot* const slot = DwSlots::Current().Find(slotId);
  if (slot && slot->quest) return std::make_shared<SlotXQuest>(*slot->quest);
  framework::Log::Error("No quest for slot: {0}", slotId);
  return nullptr;
}

void QuestStartWindowLauncher::ShowQuestStart(int slotId) {
  const auto quest = FindQuest(slotId);
  if (!quest) return;
  const std::string& slot = quest->Now().slot;
  if (const auto map = engine::World::Current().Root().Find<DwLobbyMap>()) return map->EnterSlot(slot);
  if (const app::SlotInfo* const info = app::SlotGameSlotsInfo::Current().GetInfo(slot))
    app::Game::LoadSlotScene(info->sceneName, info->bundleName, quest);
}

void QuestStartWindowLauncher::ShowQuestStartWithSceneLoad(int slotId, lobby::SceneLoader& loader) {
  const auto quest = FindQuest(slotId);
  if (!quest) return;
  app::ServiceProvider::slotGameInterface->Get<app::ISlotGameCommands>().CacheSlotConfig(quest->Now().slot,
                                                                                         *quest);
  app::Game::LoadSlotScene(loader, quest);
}

void QuestStartWindowLauncher::ShowQuestStartForItem(int itemId) {
  framework::Log::Error("no item or no quest for itemId: {0}", itemId);
}

void QuestStartWindowLauncher::ShowQuestStartForItems(int slotId, const std::vector<int>&) {
  ShowQuestStart(slotId);
}

}  // namespace sibling::canal
