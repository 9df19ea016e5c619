#include "ScratchCardEvent.h"

#include <algorithm>

namespace events::scratch_card {

using RewardType = CellReward::RewardType;

static int64_t SumOf(const std::vector<MapCell>& cells, RewardType type) {
  int64_t sum = 0;
  for (const MapCell& cell : cells)
    if (cell.chosen && cell.reward && cell.reward->type == type) sum += cell.reward->ammo;
  return sum;
}
int64_t ActiveScratchCard::Coins() const { return SumOf(map, RewardType::coins); }
int64_t ActiveScratchCard::Chests() const { return SumOf(map, RewardType::box); }
int64_t ActiveScratchCard::Factor() const {
  return std::max<int64_t>(SumOf(multipliers, RewardType::scale), 1);
}

bool ScratchCardEventConfig::CanBuyCard() const {
  return std::ranges::any_of(cards, [this](const auto& card) { return crystalsCount >= card.price; });
}

// A spin only tells how far the bar is, and what it has brought. Where the rest isn't known, or is old, all
// is asked for.
void ScratchCardEvent::TakeNews(const framework::JsonObject& news, uint64_t number) {
  if (!Running() || IsOld()) return RequestConfig();
  auto next = std::make_shared<ScratchCardEventConfig>(Now());
  next->hintInfoConfig = news.GetObject("exp").ToObject<ScratchCardEventInfoHintConfig>();
  next->crystalsCount += news.GetInt("addGems");
  SetState(State(std::move(next)), number);
}

// Where the server doesn't hear of it, its next state tells the player of the event again.
void ScratchCardEvent::TrackFirstTimeShow() {
  if (!Running() || !Now().isNew) return;
  app::CommandReply::Tell(*app::ServiceProvider::serverConnection, "eventScratch.track", {}, nullptr,
                          [](const std::string& error) { framework::Log::Error(error); });
  auto next = std::make_shared<ScratchCardEventConfig>(Now());
  next->isNew = false;
  SetState(std::move(next));
}

}  // namespace events::scratch_card
