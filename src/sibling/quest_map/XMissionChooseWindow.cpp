#include "XMissionChooseWindow.h"

#include "ui/widgets/Rows.h"

namespace sibling::quest_map {

REGISTER(XMissionChooseWindowItem)
REGISTER_WINDOW(XMissionChooseWindow, XMissionChooseWindow::Show({SlotXMap::Current().OpenQuests()}))

void XMissionChooseWindowItem::Show(const SlotXMapInfo::Quest& quest) {
  icon->ShowIcon(*quest);
  descriptionLabel->SetText(quest->Description());
  slotItem->ShowAlone(quest->Now().slot, [quest] { SlotXMap::Current().StartQuest(*quest); });
}

void XMissionChooseWindow::Fill(const XMissionsToChoose& missions) {
  ui::ShowRows(*items, *items->Find<XMissionChooseWindowItem>(engine::SceneObject::Among::All),
               missions.quests, [](XMissionChooseWindowItem& item, const auto& quest) { item.Show(quest); });
}

}  // namespace sibling::quest_map
