#pragma once

#include "events/challenge/BaseChallenge.h"

namespace events::paid_challenge {

struct PaidChallengeEventQuestReward {
  int64_t money = 0;
  int x2HourlyBonus = 0, x2Exp = 0, x8Exp = 0;  // seconds
  int collections = 0;
  DESCRIBE(PaidChallengeEventQuestReward, (), money, (x2HourlyBonus, x2HB), x2Exp, x8Exp, (collections, col))

  ui::Rewards All() const;
  PaidChallengeEventQuestReward& operator+=(const PaidChallengeEventQuestReward& other);
};

// A step of the stair: its task, a reward for everybody, and one of gold for who has the key.
struct PaidChallengeEventQuest : SlotXDailyMission {
  bool isActive = false;
  PaidChallengeEventQuestReward reward, paidReward;
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(PaidChallengeEventQuest, (SlotXDailyMission), isActive)
};

struct PaidChallengeEventConfig : EventState {
  bool isComplete = false;
  bool isPaid = false;    // the player has the key
  std::string productId;  // of the key
  std::vector<PaidChallengeEventQuest> map;

  size_t CurrentStep() const;  // counted from 0; the last one once all is done
  bool IsOnLastStep() const { return CurrentStep() + 1 == map.size(); }
  const PaidChallengeEventQuest& Quest() const { return map[CurrentStep()]; }
  bool HasReward() const { return Quest().finished && !isComplete; }  // which the player can take now
  PaidChallengeEventQuestReward StepReward() const;
  PaidChallengeEventQuestReward GetPrevGoldRewards() const;  // of all steps behind the player

  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(PaidChallengeEventConfig, (EventState), isComplete, isPaid, productId, map)
};

class PaidChallengeEvent : public challenge::BaseChallenge<PaidChallengeEventConfig> {
 public:
  using BaseChallenge::BaseChallenge;
  bool NeedsPlayer() const override;
  bool HandsOver() const override { return Now().HasReward(); }  // else a task waits to be begun

 protected:
  void TakeNews(const framework::JsonObject& news, uint64_t number) override;
};

inline PaidChallengeEvent& TheEvent() { return app::PresenterOf<PaidChallengeEvent>(); }

}  // namespace events::paid_challenge
