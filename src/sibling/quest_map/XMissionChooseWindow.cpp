#include "XMissionChooseWindow.h"

namespace sibling::quest_map {

REGISTER_WINDOW(XMissionChooseWindow, XMissionChooseWindow::Show({SlotXMap::Current().Now().quests}))

}  // namespace sibling::quest_map
