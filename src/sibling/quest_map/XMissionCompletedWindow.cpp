#include "XMissionCompletedWindow.h"

#include "events/quests/AfterQuest.h"
#include "ui/texts/Number.h"

namespace sibling::quest_map {

using events::quests::AfterQuest;

REGISTER_WINDOW(XMissionCompletedWindow, XMissionCompletedWindow::Show({{.money = 5000, .upgrades = 1}}))

static engine::Task<bool> ShowCompleted(AfterQuest::Machine machine) {
  const auto* const quest = dynamic_cast<const events::quests::SlotXQuest*>(machine->CurrentQuest().get());
  if (quest) co_await XMissionCompletedWindow::ShowAsync({quest->Now().reward});
  co_return false;
}
static const AfterQuest completed(AfterQuest::last, ShowCompleted);

void XMissionCompletedWindow::Fill(const XMissionCompleted& completed) {
  coinsLabel->SetText(ui::Number(completed.reward.money));
}

}  // namespace sibling::quest_map
