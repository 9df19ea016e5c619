#include "XMissionChooseWindow.h"

#include "ui/widgets/Rows.h"

namespace sibling::quest_map {

REGISTER(XMissionChooseWindowItem)
REGISTER_WINDOW(XMissionChooseWindow, XMissionChooseWindow::Show({SlotXMap::Current().Now().quests}))

void XMissionChooseWindowItem::Show(const SlotXMapInfo::Quest& quest) {
  icon->ShowIcon(*quest);
  descriptionLabel->SetText(quest->Description());
  slotItem->ShowAlone(quest->Now().slot, [quest] { SlotXMap::StartQuest(*quest); });
}

// One that is done stays in the list until the server has told of the new ones.
void XMissionChooseWindow::Fill(const XMissionsToChoose& missions) {
  auto quests = missions.quests;
  std::erase_if(quests, [](const auto& quest) { return quest->IsFinished(); });
  ui::ShowRows(*items, *items->Find<XMissionChooseWindowItem>(engine::SceneObject::Among::All), quests,
               [](XMissionChooseWindowItem& item, const auto& quest) { item.Show(quest); });
}

}  // namespace sibling::quest_map
