/*
 * Puts a task into its widgets; the bar moves on from its last value if id and goal are the same,
 * and starts anew otherwise.
 */
#include "MissionView.h"

#include "engine/SceneObject.h"

namespace events {

REGISTER(MissionView)

void MissionView::Show(const SlotXDailyMission& mission) {
  if (description) description->SetText(mission.Text());
  if (percentLabel) percentLabel->SetText(mission.ProgressText(isInPercent));
  const bool isFinished = mission.finished;
  const std::function<void()> showEnd = engine::IfAlive(this, [this, isFinished] {
    if (completeController) completeController->SetActive(isFinished);
  });
  // The sign of an earlier end goes at once, while a new one waits for the bar.
  if (completeController && !isFinished) completeController->SetActive(false);
  if (_id == mission.id && _goal == mission.goal) {
    progress->UpdateValue(mission.progress, showEnd);
  } else {
    // A goal of 0 becomes 1, so the bar's range isn't empty.
    progress->Init(mission.progress, std::max<int64_t>(mission.goal, 1));
    showEnd();
  }
  _id = mission.id;
  _goal = mission.goal;
}

}  // namespace events
