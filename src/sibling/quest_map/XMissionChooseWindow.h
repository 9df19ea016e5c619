#pragma once

#include "SlotXMap.h"
#include "events/quests/UIXSlotQuestComponent.h"
#include "lobby/tiles/LobbyItem.h"
#include "ui/windows/WindowOf.h"

namespace sibling::quest_map {

// A quest that the player may choose. Its slot is downloaded first where that is needed.
class XMissionChooseWindowItem : public engine::Component {
 public:
  void Show(const SlotXMapInfo::Quest& quest);

  engine::Ref<lobby::LobbyItem> slotItem;
  engine::Ref<events::quests::SlotXQuestIconDrawer> icon;
  engine::Ref<engine::ITextView> descriptionLabel;
  DESCRIBE(XMissionChooseWindowItem, (Component), slotItem, icon, descriptionLabel)
};

struct XMissionsToChoose {
  std::vector<SlotXMapInfo::Quest> quests;
};

// Lets the player choose by which quest they reach the next island.
class XMissionChooseWindow : public ui::WindowOf<ui::WindowType::XMissionChooseWindow, XMissionsToChoose> {
 public:
  engine::Ref<engine::SceneObject> items;  // with the first one
  DESCRIBE(XMissionChooseWindow, (WindowOf), items)

 protected:
  void Fill(const XMissionsToChoose& missions) override;
};

}  // namespace sibling::quest_map
