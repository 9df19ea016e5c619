#include "XMissionChooseWindow.h"

#include <algorithm>

namespace sibling::quest_map {

REGISTER_WINDOW(XMissionChooseWindow, XMissionChooseWindow::Show({SlotXMap::Current().OpenQuests()}))

// The player may have reached the next island on another device, and these quests lead nowhere now.
void XMissionChooseWindow::Fill(const XMissionsToChoose& missions) {
  items->Show(missions.quests);
  const auto follow = [this, shown = missions.quests](const auto&) mutable {
    const auto quests = SlotXMap::Current().OpenQuests();
    const auto id = [](const SlotXMapInfo::Quest& quest) { return quest->Id(); };
    if (!quests.empty() && !std::ranges::equal(quests, shown, {}, id, id)) items->Show(shown = quests);
  };
  _map = SlotXMap::Current().OnStateChanged.Connect(follow);
}

}  // namespace sibling::quest_map
