#pragma once

#include "SlotXMap.h"
#include "events/quests/UIXSlotQuestComponent.h"
#include "lobby/tiles/LobbyItem.h"

namespace sibling::quest_map {

using OpenQuest = std::function<void(const SlotXMapInfo::Quest&)>;

// Shows something more of a quest among which the player chooses. Features put theirs into the place
// "QuestCard".
class IXMissionChooseWindowItemComponent : public engine::Component {
 public:
  void OnStart() override;
  virtual void ShowData(const events::quests::SlotXQuest& quest) = 0;
  DESCRIBE(IXMissionChooseWindowItemComponent, (Component))
};

// A quest that the player may choose. Its slot is downloaded first where that is needed.
class XMissionChooseWindowItem : public engine::Component {
 public:
  void Show(SlotXMapInfo::Quest quest, OpenQuest open = nullptr);  // else its slot opens

  engine::Ref<lobby::LobbyItem> slotItem;
  engine::Ref<events::quests::SlotXQuestIconDrawer> icon;
  engine::Ref<engine::ITextView> slotName, descriptionLabel;
  engine::Ref<events::quests::SlotXQuestBar> progress;  // none where all quests are new
  DESCRIBE(XMissionChooseWindowItem, (Component), slotItem, icon, slotName, descriptionLabel, progress)

 private:
  friend class IXMissionChooseWindowItemComponent;

  SlotXMapInfo::Quest _quest;
};

// The quests that lead on from the player's island, side by side; on an upright screen below each other.
class XMissionCards : public engine::Component {
 public:
  void Show(const std::vector<SlotXMapInfo::Quest>& quests, const OpenQuest& open = nullptr);

  engine::Ref<XMissionChooseWindowItem> card;  // to be copied
  float apart = 4, apartUpright = 4;           // from one to the next; there is room for three
  // One that is alone on a wide screen looks as on an upright one, but so large. 0: like the others.
  float loneScale = 0;
  void OnUpdate() override;
  DESCRIBE(XMissionCards, (Component), card, apart, apartUpright, loneScale)

 private:
  void Arrange();

  std::vector<engine::Ref<XMissionChooseWindowItem>> _cards;
  bool _isUpright = false;
};

}  // namespace sibling::quest_map
