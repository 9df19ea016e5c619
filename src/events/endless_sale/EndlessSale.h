#pragma once

#include <optional>

#include "events/kit/TimedEvent.h"
#include "ui/widgets/BoosterView.h"

namespace events::endless_sale {

struct EndlessSaleCardReward {
  int64_t coins = 0;
  std::optional<ui::IBooster> booster;
  int prizeGold = 0;
  DESCRIBE(EndlessSaleCardReward, (), coins, booster, prizeGold)

  ui::Rewards All() const;  // but the gold
};

struct EndlessSaleCardData {
  std::string productId;  // of one that isn't free
  bool free = false;
  EndlessSaleCardReward reward;
  DESCRIBE(EndlessSaleCardData, (), productId, free, reward)
};

// A chain of cards, free ones and others, of which the player takes one after the other. Their gold brings
// games of the card pick.
struct EndlessSaleConfig : EventState {
  std::vector<EndlessSaleCardData> cards;  // that are left; only the first one can be taken
  int prizeGoldGoal = 0;                   // for a game; 0 when there are none
  int prizeGoldUser = 0;
  DESCRIBE(EndlessSaleConfig, (EventState), cards, prizeGoldGoal, prizeGoldUser)

  bool HasGold() const { return prizeGoldGoal > 0 && !cards.empty(); }
};
class EndlessSale : public EventOf<EndlessSaleConfig> {
 public:
  using EventOf::EventOf;
  bool HasButton() const override { return Running() && !Now().cards.empty(); }
};

}  // namespace events::endless_sale
