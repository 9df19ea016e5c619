#pragma once

#include "events/kit/TimedEvent.h"
#include "framework/values/DateTime.h"

namespace events::giveaway {

// A raffle. Whoever does two tasks in time takes part in it, and later finds out whether they have won.
struct GiveawayConfig : EventState {
  app::Countdown endInEvent, endInRaffle;  // seconds: of the tasks, and until the raffle
  framework::DateTime endDate;             // of the tasks
  int64_t rewardMoney = 0;                 // what all winners share
  int winners = 0;
  std::array<SlotXDailyMission, 2> quests;
  bool isWin = false;
  ui::Rewards reward;                   // for one who has won
  std::vector<std::string> topWinners;  // once they are known
  bool isNews = false;                  // as a spin has told it

  bool AreTasksDone() const { return quests[0].finished && quests[1].finished; }
  bool HasResult() const { return isWin || endInRaffle.Left() <= 0; }
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(GiveawayConfig, (EventState), endInEvent, endInRaffle, rewardMoney, winners, isWin, topWinners)
};

class GiveawayEvent : public EventOf<GiveawayConfig> {
 public:
  using EventOf::EventOf;
  std::vector<const SlotXDailyMission*> CurrentTasks() const override;
  // Who waits for the raffle is told so in the lobby; a slot shows the finished tasks until the next spin.
  bool HasButton() const override { return Running() && !Now().HasResult(); }
  bool HasHint() const override { return HasButton() && (!Now().AreTasksDone() || Now().isNews); }

 protected:
  State ReadNews(const framework::JsonObject& news) const override;
  bool IsNewsDue() const override { return HasHint(); }
  void OnStateReceived(const State& state) override;
};

}  // namespace events::giveaway
