#pragma once

#include "engine/picture/ITextView.h"
#include "events/quests/SlotXQuest.h"
#include "ui/windows/WindowOf.h"

namespace sibling::quest_map {

struct XMissionCompleted {
  events::quests::SlotXQuestReward reward;
};

// Hands over what a quest has brought. Then the way leads back to the map.
class XMissionCompletedWindow
    : public ui::WindowOf<ui::WindowType::XMissionCompletedWindow, XMissionCompleted> {
 public:
  engine::Ref<engine::ITextView> coinsLabel;
  DESCRIBE(XMissionCompletedWindow, (WindowOf), coinsLabel)

 protected:
  void Fill(const XMissionCompleted& completed) override;
};

}  // namespace sibling::quest_map
