/*
 * Turns what the cards gave into rewards in a fixed order and tells how far the next golden level
 * is.
 */
#include "MiniGameEvent.h"

#include <algorithm>

#include "ui/windows/WindowManager.h"

namespace events::card_pick {

app::ResourcesBonusReward MiniGameEventChoiceReward::AsReward() const {
  // Coins win over a booster, and a reward with neither becomes 0 coins.
  if (coins > 0 || !booster) return {app::ResourceType::Coins, coins};
  return {app::ResourceType::X2Exp, booster->duration, booster->type};
}

ui::Rewards SortRewards(const std::vector<MiniGameEventChoiceReward>& rewards) {
  ui::Rewards sorted;
  for (const auto& reward : rewards) sorted.push_back(reward.AsReward());
  std::ranges::stable_sort(sorted, {}, [](const app::ResourcesBonusReward& reward) {
    // False sorts before true, so coins lead; boosters follow by type.
    return std::pair(reward.type != app::ResourceType::Coins, reward.kind);
  });
  return sorted;
}

int MiniGameEventConfig::LevelsToGold() const {
  // Takes the first level above the present one, so the list must ascend: with 5 and 10, level 5
  // has 5 to go.
  const auto next = std::ranges::find_if(goldenLevels, [this](int golden) { return golden > level; });
  return next == goldenLevels.end() ? 0 : *next - level;
}

ui::Rewards MiniGameEventConfig::RewardsToCollect() const {
  return needPurchase || HasWon() ? ui::Rewards() : SortRewards(rewards);
}

// An open window hands over what is left.
bool MiniGameEvent::HasPaidAtEnd() const {
  return !ui::WindowManager::Current().IsWindowOpened(ui::WindowType::MiniGameEventWindow);
}

}  // namespace events::card_pick
