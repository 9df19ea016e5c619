#pragma once

#include <optional>

#include "BaseChallenge.h"

namespace events::challenge {

struct ChallengeEvenReward {
  int64_t money = 0;
  int x2HourlyBonus = 0, x2Exp = 0;  // seconds
  int upgrades = 0;                  // for Cobbleton's wheel
  DESCRIBE(ChallengeEvenReward, (), money, x2HourlyBonus, x2Exp, upgrades)

  ui::Rewards All() const;
};

// A level: a path of points. At most of them waits a task, which the player plays in any slot; at the others
// lies a reward.
struct ChallengeEventMap {
  int level = 0;
  int64_t reward4Level = 0;
  std::vector<int> steps;  // the number of a task, or 0 for a reward
  int currentStep = 0;
  SlotXDailyMission quest;
  std::optional<ChallengeEvenReward> reward;  // which the player can take now

  bool IsOnLastStep() const { return currentStep + 1 == int(steps.size()); }
  bool IsOnTask() const { return steps[size_t(currentStep)] > 0; }
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(ChallengeEventMap, (), level, reward4Level, steps, currentStep, quest, reward)
};

struct ChallengeEventConfig : EventState {
  bool isComplete = false;
  ChallengeEventMap map;

  const SlotXDailyMission& Quest() const { return map.quest; }
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(ChallengeEventConfig, (EventState), isComplete, map)
};

class ChallengeEvent : public BaseChallenge<ChallengeEventConfig> {
 public:
  using BaseChallenge::BaseChallenge;
  bool NeedsPlayer() const override { return Now().map.reward && !Now().isComplete; }
};

}  // namespace events::challenge
