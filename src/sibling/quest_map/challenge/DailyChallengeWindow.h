#pragma once

#include "SlotXDailyChallenge.h"
#include "engine/touch/Grid.h"
#include "engine/touch/ScrollArea.h"
#include "events/kit/EventView.h"
#include "events/kit/EventWindow.h"
#include "ui/rewards/RewardsRow.h"

namespace sibling::quest_map {

// A task of the day, with the picture of its kind.
class DailyChallengeWindowSlot : public engine::Component {
 public:
  void ShowData(const events::SlotXDailyMission& mission);

  engine::Ref<events::MissionView> task;
  engine::Ref<engine::SpriteRenderer> icon;
  DESCRIBE(DailyChallengeWindowSlot, (Component), task, icon)
};

// One kite after another rises, up to the fifth.
class DailyChallengeWindowProgress : public engine::Component {
 public:
  void ShowProgress(int completedMissions);

  std::vector<engine::Ref<engine::SceneObject>> checks;
  DESCRIBE(DailyChallengeWindowProgress, (Component), checks)
};

// All tasks of the day, and the reward for five of them.
class DailyChallengeWindow
    : public events::EventWindow<ui::WindowType::DailyChallengeWindow, SlotXDailyChallengePresenter> {
 public:
  void CollectReward();

  engine::Ref<engine::Grid> challengeSlots;  // with the first one
  engine::Ref<engine::ScrollArea> scroll;    // around them
  engine::Ref<DailyChallengeWindowProgress> challengesProgress;
  engine::Ref<ui::RewardsRow> rewards;
  engine::Ref<engine::SceneObject> collectButton;
  engine::Ref<engine::SceneObject> missionsReadyView;  // once the reward is taken
  engine::Ref<ui::BaseTimer> timer;                    // until the next day
  void OnUpdate() override;
  DESCRIBE(DailyChallengeWindow, (EventWindow), challengeSlots, scroll, challengesProgress, rewards,
           collectButton, missionsReadyView, timer, CollectReward)

 protected:
  void OnOpen() override { TheEvent().RequestConfig(); }
  void Update(const SlotXDailyMissionConfigResult& now) override;

 private:
  void Arrange();

  int _columns = 0;
};

// The way there from the map: how many are done, or when there are new ones.
class DailyChallengeOpen : public events::EventViewOf<SlotXDailyChallengePresenter> {
 public:
  engine::Ref<engine::ITextView> completedLabel;
  engine::Ref<engine::SceneObject> hasReward;
  engine::Ref<ui::BaseTimer> untilNextDay;
  void OnStart() override { ShowWhileRunning(DailyChallengeWindow::TheEvent()); }
  DESCRIBE(DailyChallengeOpen, (EventViewOf), completedLabel, hasReward, untilNextDay)

 protected:
  void Update(const SlotXDailyMissionConfigResult& now) override;
};

}  // namespace sibling::quest_map
