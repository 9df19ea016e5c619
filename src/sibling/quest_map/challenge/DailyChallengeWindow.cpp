/*
 * Shows the state of the daily challenge in its window and on the button that leads there from the
 * map. Both are filled by Update from one record, which also decides between reward, count and
 * timer. The window lays out its grid again when the number of columns changes, and hands a tap on
 * the collect button back to the presenter, which does the claiming.
 */
#include "DailyChallengeWindow.h"

#include <fmt/format.h>

#include "ui/FeaturePlace.h"
#include "ui/texts/Number.h"
#include "ui/widgets/Rows.h"

namespace sibling::quest_map {

using namespace engine;

REGISTER(DailyChallengeWindowSlot)
REGISTER(DailyChallengeWindowProgress)
REGISTER(DailyChallengeOpen)
REGISTER_EVENT_WINDOW(DailyChallengeWindow, "", DailyChallengeWindow::Open())
static const ui::PartOfPlace onMap("LobbyFeatures", "challenge/button");

void DailyChallengeWindowSlot::ShowData(const events::SlotXDailyMission& mission) {
  task->Show(mission);
  task->percentLabel->SetText(ui::Number(mission.progress) + "/" + ui::Number(mission.goal));
  icon->ShowNamed(PictureOf(mission.type));
}

void DailyChallengeWindowProgress::ShowProgress(int completedMissions) {
  // With 3 done, checks 0 to 2 are on; with more done than there are checks, all of them are.
  for (size_t i = 0; i < checks.size(); ++i) checks[i]->SetActive(int(i) < completedMissions);
}

void DailyChallengeWindow::Update(const SlotXDailyMissionConfigResult& now) {
  SceneObject& slots = challengeSlots->Owner();
  ui::ShowRows(slots, *slots.Find<DailyChallengeWindowSlot>(SceneObject::Among::All), now.missions,
               [](DailyChallengeWindowSlot& slot, const auto& one) { slot.ShowData(one); });
  // Comes after the rows are shown, since it counts the items in the grid.
  Arrange();
  challengesProgress->ShowProgress(now.CompletedMissions());
  rewards->Show(now.Rewards());
  rewards->Owner().SetActive(!now.reward.claimed);
  missionsReadyView->SetActive(now.reward.claimed);
  collectButton->SetActive(now.CanCollect());
  // CanCollect is false both before the fifth task and after the claim, so the timer runs in both
  // cases.
  if (now.CanCollect())
    timer->DisableTimer();
  else
    timer->StartTimer(now.reward.timeToNextDay);
}

// An upright screen has room for one.
void DailyChallengeWindow::OnUpdate() {
  EventWindow::OnUpdate();
  if (_columns != challengeSlots->columns) Arrange();
}

void DailyChallengeWindow::Arrange() {
  _columns = challengeSlots->columns;
  challengeSlots->Reposition();
  // Rounds up, so that a row that isn't full still gets its height: 6 tasks in 4 columns make 9 /
  // 4 = 2 rows. It needs at least one column.
  const auto rows = (std::ssize(challengeSlots->Items()) + _columns - 1) / _columns;
  scroll->contentLength = float(rows) * challengeSlots->cellHeight;
}

void DailyChallengeWindow::CollectReward() { TheEvent().CollectFrom(collectButton); }

void DailyChallengeOpen::Update(const SlotXDailyMissionConfigResult& now) {
  hasReward->SetActive(now.CanCollect());
  // Six done of five needed still read 5/5. Once the reward is claimed the text is emptied and the
  // timer below runs instead.
  completedLabel->SetText(
      now.reward.claimed ? ""
                         : fmt::format("{}/{}", std::min(now.CompletedMissions(), now.enough), now.enough));
  if (now.reward.claimed)
    untilNextDay->StartTimer(now.reward.timeToNextDay);
  else
    untilNextDay->DisableTimer();
}

}  // namespace sibling::quest_map
