#pragma once

#include "events/kit/TimedEvent.h"

namespace sibling::canal {

struct DailyBonusDayData {
  int position = 0;  // from 1
  int active = 0;    // not 0: today
  int64_t coins = 0;
  int boosters = 0;
  DESCRIBE(DailyBonusDayData, (), (position, pos), active, coins, boosters)
};

struct DailyBonusStatus : events::EventState {
  int64_t reward = 0;  // above 0 while the player is yet to see what today has brought
  app::Countdown validTill;
  std::vector<DailyBonusDayData> days;  // by their positions
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(DailyBonusStatus, (EventState), reward, days)

  const DailyBonusDayData* ActiveDay() const;  // there may be none
};

// Knows what each day of the calendar brings. The server pays for a day with its first answer, so it is asked
// only where the player can see what comes of it.
class DwDailyBonus : public events::EventOf<DailyBonusStatus> {
 public:
  using EventOf::EventOf;
  static DwDailyBonus& Current() { return app::PresenterOf<DwDailyBonus>(); }

  // Ends once the server has answered. The reward waits here until the player has seen it, also when they
  // have left the park meanwhile. What the server had paid with an answer that got lost is seen from their
  // coins.
  engine::Task<> UpdateStatus();
  // Nobody has asked in this run, or the day is over. Newcomers have no calendar at first, and may have one
  // when they come back.
  bool IsDue() const;
  void MarkAsSeen();  // the reward

  bool IsInitialized() const override { return true; }
  void RequestInitialConfig() override {}
  void RequestConfig() override {  // others only repeat a question that has failed
    if (hasFailed) EventOf::RequestConfig();
  }
  void MarkAsOld() override {}  // nothing but a new day changes it
  using EventOf::RequestConfig;
  void OnPlayerChanged() override;

 private:
  engine::Task<> AskForStatus();
  void SetReward(int64_t reward);

  bool _isAsked = false;
  app::Countdown _noneTill;  // for who has no calendar
  engine::TaskHandle _asking;
  engine::Tasks _tasks;
};

}  // namespace sibling::canal
