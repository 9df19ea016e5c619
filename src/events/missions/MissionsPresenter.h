#pragma once

#include "events/kit/TimedEvent.h"

namespace events::missions {

// A task of the day in one slot machine.
struct MissionData {
  int id = 0;
  std::string name;     // what to do, with a place for "objective_count"
  bool isDone = false;  // and its reward was taken
  int64_t task = 0;
  int64_t progress = 0;
  int64_t coinsReward = 0;
  int64_t expReward = 0;
  bool isComplete = false;  // its reward can be taken, or was
  std::string slotId;
  std::string itemIcon;  // a further picture; none is possible

  bool IsReady() const { return isComplete && !isDone; }
  double Part() const;         // 0 to 1
  std::string Title() const;   // "Spin 20 times"
  std::string Amount() const;  // "3/20"
  DESCRIBE(MissionData, (), id, (name, description), (isDone, isClaimed), (task, objectiveCount), progress,
           (coinsReward, rewardInCoins), (expReward, rewardInExp), (isComplete, isFinished), (slotId, slot),
           (itemIcon, icon))
};

// The missions of the day, and what the small slot gives for them all. There are new ones each day.
struct MissionsConfig : EventState {
  int id = 0;
  std::vector<MissionData> missions;
  int64_t coinsReward = 0;
  int64_t expReward = 0;
  int64_t rewardInCollectionPacks = 0;
  bool isComplete = false;
  bool isClaimed = false;  // the reward for them all
  app::Countdown untilNextDay;

  bool HasPrize() const;  // every mission's reward was taken, and that for them all wasn't
  std::vector<MissionData> Ready() const;
  size_t CountComplete() const;
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(MissionsConfig, (EventState), id, missions, (coinsReward, rewardInCoins), (expReward, rewardInExp),
           rewardInCollectionPacks, (isComplete, isFinished), isClaimed, (untilNextDay, timeToNextDay))
};

// Knows the missions of the day, and takes their rewards. The server counts how far the player is; a spin
// tells when one is done.
class MissionsPresenter : public EventOf<MissionsConfig> {
 public:
  using EventOf::EventOf;

  // Lets the mission's coins fly from there, or tells the player why they don't come. It takes one reward at
  // a time; the next state shows what has come of it.
  void TakeReward(int id, const ui::ResourcesAnimationManager::Start& from);

 protected:
  framework::JsonObject RecordIn(const framework::JsonObject& reply) const override;
  framework::JsonObject Arguments() const override;
  void OnStateReceived(const State& state) override;

 private:
  engine::Task<> AskOnNextDay();

  engine::TaskHandle _nextDay;
  engine::Tasks _tasks;
};

inline MissionsPresenter& TheEvent() { return app::PresenterOf<MissionsPresenter>(); }

}  // namespace events::missions
