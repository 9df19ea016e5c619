#include "XMissionChooseWindow.h"

namespace sibling::quest_map {

REGISTER_WINDOW(XMissionChooseWindow, XMissionChooseWindow::Show({SlotXMap::Current().OpenQuests()}))

}  // namespace sibling::quest_map
