/*
 * Shows the number of games or the time until the next, and adds an icon to the thanks for a
 * bought continuation. Both read the running event.
 */
#include "MiniGameEventBanner.h"

#include "ui/FeaturePlace.h"
#include "ui/PieceOfBundle.h"

namespace events::card_pick {

REGISTER(MiniGameEventBanner)
REGISTER(ThanksWindowMiniGameEventIconsProvider)
static const ui::PartOfPlace inThanks("Thanks", "card-pick/thanks");

void MiniGameEventBanner::Update(const MiniGameEventConfig& now) {
  const int games = now.GamesCount();
  readyView->SetActive(games > 0);
  turnsSign->SetActive(games > 0);
  turnsLabel->SetText(std::to_string(games));
  if (games > 0) return timerToStart->DisableTimer();
  // At zero the free game is there, so the banner redraws. It asks for the event's state anew,
  // since the one passed in may be gone, and only if the event still runs.
  timerToStart->StartTimer(now.timeToStart, [this] {
    if (const auto& event = TheEvent(); event.Running()) Update(event.Now());
  });
}

engine::Task<engine::Ref<engine::SceneObject>> ThanksWindowMiniGameEventIconsProvider::AddIcon(
    std::shared_ptr<const app::BankCard> card, engine::Ref<engine::SceneObject> row) {
  const auto& event = TheEvent();
  if (!event.Running() || card->productId != event.Now().continueProductId) co_return nullptr;
  co_return co_await ui::LoadPiece(row, event.PathOf("ThanksWindowIcon"));
}

}  // namespace events::card_pick
