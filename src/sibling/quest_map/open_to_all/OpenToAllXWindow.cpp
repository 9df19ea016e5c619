/*
 * Fills the windows of the open slot from the state of its event. The first shows the slot as an
 * island and leads on to the second, which shows the quest with its rewards and starts it.
 */
#include "OpenToAllXWindow.h"

#include "framework/texts/Locale.h"

namespace sibling::quest_map {

REGISTER_EVENT_WINDOW(OpenToAllXWindow, "openSlot", OpenToAllXWindow::Open())
REGISTER_EVENT_WINDOW(OpenToAllXSelectQuestWindow, "openSlot", OpenToAllXSelectQuestWindow::Open())
REGISTER_EVENT_WINDOW(OpenToAllXEndWindow, "openSlot",
                      OpenToAllXEndWindow::Show(framework::Locale::GetText("open2all_end_available_message")))
REGISTER(OpenToAllXLobbyBtn)

void OpenToAllXWindow::Update(const OpenToAllXConfig& now) {
  constexpr int level = 1, playersLevel = 2;  // as an island that the player has reached
  island->SetData({.slot = now.slotId, .level = level, .bigSlot = now.slotId}, playersLevel, false);
  island->foot->SetActive(false);
  timer->StartTimer(now.endIn);
}

void OpenToAllXWindow::SelectQuest() {
  // The next window is opened before this one closes, and nothing here touches the window after
  // Close.
  OpenToAllXSelectQuestWindow::Open();
  Close();
}

void OpenToAllXSelectQuestWindow::Update(const OpenToAllXConfig& now) {
  // The card keeps this callback, and IfAlive guards against a choice that comes when the window
  // is gone.
  missionChooseItem->Show(now.quest, engine::IfAlive(this, &OpenToAllXSelectQuestWindow::OpenQuest));
  rewards->Show(now.Rewards());
  timer->StartTimer(now.endIn);
}

void OpenToAllXSelectQuestWindow::OpenQuest(const SlotXMapInfo::Quest& quest) {
  // The quest comes by reference, so it is used before the window that showed it closes.
  SlotXMap::Current().StartQuest(*quest);
  Close();
}

}  // namespace sibling::quest_map
