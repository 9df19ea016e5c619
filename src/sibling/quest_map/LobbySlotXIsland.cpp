#include "LobbySlotXIsland.h"

#include "LobbySlotXIslandsController.h"

namespace sibling::quest_map {

using app::SlotXQuestTypes;

REGISTER(LobbySlotXIsland)

void LobbySlotXIsland::SetData(const IslandData& island, int64_t userLevel, bool hasButton) {
  _data = island;
  const bool isBig = !island.slot.empty(), isHere = island.level == userLevel && hasButton;
  big->SetActive(isBig);
  small->SetActive(!isBig);
  if (isBig) {
    hero->ShowNamed("heroes/" + island.slot + "/hero");
    const app::SlotInfo* const slot = app::SlotGameSlotsInfo::Current().GetInfo(island.slot);
    nameLabel->SetText(slot ? slot->SlotName() : "");
  }
  levelLabel->SetText(std::to_string(island.level));
  level->SetActive(!isHere);
  button->SetActive(isHere);
  newQuestRibbon->SetActive(island.newQuestType != SlotXQuestTypes::Undefined && island.level > userLevel);
}

void LobbySlotXIsland::ShowQuestWindow() {
  if (const auto map = Owner().FindAbove<LobbySlotXIslandsController>()) map->ShowQuestWindow();
}

}  // namespace sibling::quest_map
