#pragma once

#include "MissionsPresenter.h"
#include "events/kit/EventView.h"

namespace events::missions {

// The way to the missions of the day: how many are done, and a mark while there is something to take.
class MissionQuestButton : public EventViewOf<MissionsPresenter> {
 public:
  engine::Ref<engine::ITextView> completedLabel;  // "1/3"
  engine::Ref<engine::SceneObject> hasReady;
  engine::Ref<ui::BaseTimer> untilNextDay;  // once all is taken, in place of the number
  DESCRIBE(MissionQuestButton, (EventViewOf), completedLabel, hasReady, untilNextDay)

 protected:
  void Update(const MissionsConfig& now) override;
};

// That in the lobby, which isn't there before the player has missions.
class MissionsLobbyButton : public MissionQuestButton {
 public:
  void OnStart() override { ShowWhileRunning(TheEvent()); }
  DESCRIBE(MissionsLobbyButton, (MissionQuestButton))
};

}  // namespace events::missions
