#pragma once

#include "XMissionCards.h"
#include "ui/windows/WindowOf.h"

namespace sibling::quest_map {

struct XMissionsToChoose {
  std::vector<SlotXMapInfo::Quest> quests;
};

// Lets the player choose by which quest they reach the next island.
class XMissionChooseWindow : public ui::WindowOf<ui::WindowType::XMissionChooseWindow, XMissionsToChoose> {
 public:
  engine::Ref<XMissionCards> items;
  DESCRIBE(XMissionChooseWindow, (WindowOf), items)

 protected:
  void Fill(const XMissionsToChoose& missions) override;

 private:
  engine::Task<> Open(int id);

  engine::Connection _map;
  engine::TaskHandle _opening;
};

}  // namespace sibling::quest_map
