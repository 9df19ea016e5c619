#pragma once

#include "SlotXDailyMission.h"
#include "engine/Component.h"
#include "engine/picture/ITextView.h"
#include "ui/widgets/ProgressWithEffects.h"

namespace events {

// Shows a task of an event: what is to be done, and a bar that grows with it.
class MissionView : public engine::Component {
 public:
  void Show(const SlotXDailyMission& mission);

  engine::Ref<engine::ITextView> description, percentLabel;
  engine::Ref<ui::ProgressWithEffects> progress;
  engine::Ref<engine::SceneObject> completeController;  // once it is done; none is possible
  // Also where single things are counted.
  bool isInPercent = false;
  DESCRIBE(MissionView, (Component), description, percentLabel, progress, completeController, isInPercent)

 private:
  int _id = 0;  // of the task that was shown last
  int64_t _goal = 0;
};

}  // namespace events
