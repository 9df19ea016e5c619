#pragma once

#include "events/kit/SlotXDailyMission.h"

namespace debug {

// "Win so many coins", a task of several events.
inline framework::JsonObject DescribeWinCoinsTask(int id, int64_t goal, int64_t progress, bool isStarted) {
  events::SlotXDailyMission task;
  task.id = id;
  task.goal = goal;
  task.progress = progress;
  task.started = isStarted;
  auto described = framework::JsonObject::FromObject(task);
  described.SetString("type", "HANDLER_WIN_COIN");
  described.SetString("description", "Win %objective_count% coins");
  return described;
}

}  // namespace debug
