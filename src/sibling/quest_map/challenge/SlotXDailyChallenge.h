#pragma once

#include "app/slot/NotificationsActionsAbstractParser.h"
#include "events/kit/TimedEvent.h"

namespace sibling::quest_map {

// The tasks of the day, and what five of them bring.
struct SlotXDailyMissionConfigResult : events::EventState {
  static constexpr int enough = 5;
  struct Reward {
    int64_t coins = 0;
    int fortuneWheelUpgrades = 0;
    bool claimed = false;
    app::Countdown timeToNextDay;
    DESCRIBE(Reward, (), coins, fortuneWheelUpgrades, claimed, timeToNextDay)
  };

  std::vector<events::SlotXDailyMission> missions;  // without those of an unknown kind
  Reward reward;

  int CompletedMissions() const;
  bool CanCollect() const { return CompletedMissions() >= enough && !reward.claimed; }
  ui::Rewards Rewards() const;
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(SlotXDailyMissionConfigResult, (EventState), reward)
};

// Knows the tasks of the day, which count in all slots. It tells the game of each that was just finished.
class SlotXDailyChallengePresenter : public events::EventOf<SlotXDailyMissionConfigResult> {
 public:
  using EventOf::EventOf;

  // The rewards fly from there, or the player reads why they don't come. The button may be gone by then.
  void CollectFrom(const ui::ResourcesAnimationManager::Start& from) { _tasks.Run(Claim(from)); }
  // After a spin that has finished tasks. The game hears of them with the answer.
  void AskForNews() {
    _news.Stop();
    _news = _tasks.Run(Refresh());
  }
  bool HasNews() const { return _news.IsRunning(); }
  void RequestInitialConfig() override;
  void OnPlayerChanged() override;

 protected:
  void OnStateReceived(const State& state) override;

 private:
  void TellNewlyFinished(const SlotXDailyMissionConfigResult& before) const;
  engine::Task<> Claim(ui::ResourcesAnimationManager::Start from);
  engine::Task<> AskOnNextDay();

  State _last;
  engine::TaskHandle _nextDay, _news;
  engine::Tasks _tasks;
  engine::Connection _wheel;
};

// A spin has finished tasks: asks how they stand when its news are shown.
class SlotXDailyChallengeNotificationParser : public app::NotificationsActionsAbstractParser {
 public:
  std::shared_ptr<app::IAction> TryParse(const app::INotificationsContainer& notifications,
                                         engine::Ref<app::ISlotMachine> slotMachine) override;
  void OnCreate() override;
  DESCRIBE(SlotXDailyChallengeNotificationParser, (NotificationsActionsAbstractParser))
};

// The picture of a kind of task.
std::string PictureOf(events::SlotXDailyMissionTypes type);

}  // namespace sibling::quest_map
