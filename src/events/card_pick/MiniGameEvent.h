#pragma once

#include <optional>

#include "events/kit/TimedEvent.h"

namespace events::card_pick {

struct BoosterMiniGameEvent {
  int type = 0;      // by how much it multiplies the player's experience
  int duration = 0;  // seconds
  DESCRIBE(BoosterMiniGameEvent, (), type, duration)
};

// What a card hides: coins, a booster, or the end of the game.
struct MiniGameEventChoiceReward {
  bool end = false;
  int64_t coins = 0;
  std::optional<BoosterMiniGameEvent> booster = {};
  DESCRIBE(MiniGameEventChoiceReward, (), end, coins, booster)

  app::ResourcesBonusReward AsReward() const;
  // Rewards of one kind are counted together: all coins, and all boosters of one type.
  int Kind() const { return booster ? booster->type : 0; }
};

struct MiniGameEventChoiceResult {
  MiniGameEventChoiceReward reward;
  std::vector<MiniGameEventChoiceReward> couldBe;  // behind the cards that are still closed, in their order
  DESCRIBE(MiniGameEventChoiceResult, (), reward, couldBe)
};

// A game is a ladder of levels. On each the player picks a card: all but one lead to the next level and add
// their reward to those of the game, which the player has once they stop.
struct MiniGameEventConfig : EventState {
  app::Countdown timeToStart;  // seconds until there is a free game
  int additionalGames = 0;     // besides that
  int levelCount = 0, level = 0;
  std::vector<int> goldenLevels;
  int endRewardPosition = 0;  // of the card that ends the game, counted from 1, where it lies open
  bool needPurchase = false;  // the game is lost unless the player buys its continuation
  std::string continueProductId;
  std::vector<MiniGameEventChoiceReward> rewards;         // one of each kind
  std::optional<MiniGameEventChoiceResult> choiceResult;  // of the card that was just picked
  DESCRIBE(MiniGameEventConfig, (EventState), timeToStart, additionalGames, levelCount, level, goldenLevels,
           endRewardPosition, needPurchase, continueProductId, rewards, choiceResult)

  bool HasFreeGame() const { return timeToStart.WholeLeft() < 1; }
  int GamesCount() const { return additionalGames + (HasFreeGame() ? 1 : 0); }
  bool IsGolden(int which) const { return std::ranges::count(goldenLevels, which) > 0; }
  int LevelsToGold() const;  // 0 when none follows
  bool HasWon() const { return choiceResult && !choiceResult->reward.end && level == 1; }
  // What the player gets when they stop now. Who has won has got it.
  ui::Rewards RewardsToCollect() const;
};

ui::Rewards SortRewards(const std::vector<MiniGameEventChoiceReward>& rewards);  // coins first, then by type

class MiniGameEvent : public EventOf<MiniGameEventConfig> {
 public:
  using EventOf::EventOf;

 protected:
  bool HasPaidAtEnd() const override;
};

inline MiniGameEvent& TheEvent() { return app::PresenterOf<MiniGameEvent>(); }

}  // namespace events::card_pick
