/*
 * Shows the open quests as cards, replaces them when the map's state offers others, and starts the
 * one chosen.
 */
#include "XMissionChooseWindow.h"

#include <algorithm>

namespace sibling::quest_map {

REGISTER_WINDOW(XMissionChooseWindow, XMissionChooseWindow::Show({SlotXMap::Current().OpenQuests()}))

// The player may have reached the next island on another device, and these quests lead nowhere now.
void XMissionChooseWindow::Fill(const XMissionsToChoose& missions) {
  const auto open = [this](const SlotXMapInfo::Quest& quest) { _opening = Run(Open(quest->Id())); };
  items->Show(missions.quests, open);
  const auto follow = [=, this, shown = missions.quests](const auto&) mutable {
    const auto quests = SlotXMap::Current().OpenQuests();
    const auto id = [](const SlotXMapInfo::Quest& quest) { return quest->Id(); };
    // Ids are compared, not pointers, so a new state with the same quests doesn't rebuild the
    // cards. An empty list leaves the old ones standing.
    if (!quests.empty() && !std::ranges::equal(quests, shown, {}, id, id)) items->Show(shown = quests, open);
  };
  _map = SlotXMap::Current().OnStateChanged.Connect(follow);
}

engine::Task<> XMissionChooseWindow::Open(int id) {
  if (!co_await SlotXMap::Current().CanOffer()) co_return;
  // Looked up again by id after the wait: a quest no longer offered starts nothing.
  for (const auto& quest : SlotXMap::Current().OpenQuests())
    if (quest->Id() == id) SlotXMap::Current().StartQuest(*quest);
}

}  // namespace sibling::quest_map
