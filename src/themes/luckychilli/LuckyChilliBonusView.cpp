/*
 * Runs a field of single-cell reels, turning those without a coin and landing them one after
 * another. StartSpin fills _turning by the data held so far; StopSpin takes the new data and
 * empties that list through Land. One index, counted reel by reel, serves cells, intrigueFX and
 * visibleState alike, so the three must agree in order.
 */
#include "LuckyChilliBonusView.h"

#include "LuckyChilliBonusIcon.h"
#include "engine/World.h"
#include "slot_machine/icons/BaseReelItem.h"
#include "ui/sound/AudioPlayer.h"

namespace themes::luckychilli {

REGISTER(LuckyChilliBonusView)

size_t LuckyChilliBonusView::IndexOf(const app::ItemLocation& cell) {
  // The row must be checked here: row 3 of reel 0 would give index 3, which is the top cell of
  // reel 1. A reel number that is too high is left to at() in the callers.
  if (cell.reelNumber < 0 || cell.windowPos < 0 || size_t(cell.windowPos) >= REEL_SIZE)
    throw framework::OutOfRangeError("No such cell", "cell");
  return size_t(cell.reelNumber) * REEL_SIZE + size_t(cell.windowPos);
}

engine::Ref<app::IReelItem> LuckyChilliBonusView::GetItem(const app::ItemLocation& cell) const {
  return cells.at(IndexOf(cell))->Visual()->GetItem(0, 0);
}

engine::Vector3 LuckyChilliBonusView::GetReelPosition(const app::ItemLocation& cell) const {
  return cells.at(IndexOf(cell))->Owner().transform.WorldPosition();
}

// Coins and crowns have icons of their own for it.
void LuckyChilliBonusView::ShowAtRest(size_t cell, int iconId) {
  cells.at(cell)->SetupState(iconId == BONUS_ICON_ID     ? BONUS_IDLE_ICON_ID
                             : iconId == JACKPOT_ICON_ID ? JACKPOT_IDLE_ICON_ID
                                                         : iconId);
  // Undoes IndexOf: cell 7 is reel 2, row 1.
  const app::ItemLocation location(int(cell / REEL_SIZE), int(cell % REEL_SIZE));
  const auto icon = GetItem(location)->GameObject().Get<LuckyChilliBonusIcon>();
  if (!icon) return;
  icon->GoToLight();
  if (const auto coin = _data.coins.Find(location); coin && iconId == BONUS_ICON_ID)
    icon->ShowCoins(coin->coins);
}

void LuckyChilliBonusView::ShowData(const LuckyChilliBonusData& data) {
  _data = data;
  // Forgets turns of an earlier StartSpin, so that the next StopSpin lands only what was started
  // after this.
  _turning.clear();
  for (const auto& fx : intrigueFX) fx->SetActive(false);
  for (size_t i = 0; i < cells.size(); ++i) ShowAtRest(i, data.visibleState[i / REEL_SIZE][i % REEL_SIZE]);
}

void LuckyChilliBonusView::StartSpin() {
  // StopSpin measures from here, so the time spent waiting for the answer counts towards
  // animLenght.
  _startedAt = GetWorld().Now().game;
  for (size_t i = 0; i < cells.size(); ++i) {
    if (_data.coins.Find({int(i / REEL_SIZE), int(i % REEL_SIZE)})) continue;
    _turning.push_back(
        {i, cells[i]->Owner().Get<slot_machine::SeparateReelSpinAnimation>()->CreateAnimation()});
    _turning.back().animation->Play();
  }
}

engine::Task<> LuckyChilliBonusView::StopSpin(LuckyChilliBonusData data,
                                              std::vector<app::ItemLocation> intrigues) {
  _data = std::move(data);
  for (const auto& cell : intrigues) intrigueFX.at(IndexOf(cell))->SetActive(true);
  if (!intrigues.empty()) ui::AudioPlayer::PlayLooped(intrigueSound, ui::Channels::Intrigue);
  // If animLenght is 2 and the answer comes after 0.5 seconds, 1.5 are left. After 3 seconds it is
  // -1, and max turns that into 0, or into intrigueLength with suspense.
  const double left = _startedAt + animLenght - GetWorld().Now().game;
  co_await engine::Seconds(std::max(left, intrigues.empty() ? 0. : intrigueLength));

  std::vector<engine::TaskHandle> landing;
  // Landings start timeBetweenReels apart and overlap, as none is awaited until the next loop.
  for (const auto& one : std::exchange(_turning, {})) {
    landing.push_back(Run(Land(one)));
    co_await engine::Seconds(timeBetweenReels);
  }
  for (const auto& one : landing) co_await one;
  if (!intrigues.empty()) ui::AudioPlayer::FadeOutAndStop(ui::Channels::Intrigue);
}

// Takes its turn by value, because it still runs when the list in StopSpin is gone.
engine::Task<> LuckyChilliBonusView::Land(Turning turning) {
  const auto& [cell, animation] = turning;
  const int iconId = _data.visibleState[cell / REEL_SIZE][cell % REEL_SIZE];
  cells[cell]->SetSpinResult(iconId);
  animation->Stop();
  co_await engine::Until([&] { return !animation->InProgress(); });
  intrigueFX.at(cell)->SetActive(false);
  if (iconId != BONUS_ICON_ID && iconId != JACKPOT_ICON_ID) co_return;
  ShowAtRest(cell, iconId);
  // Read from the reel once more, as ShowAtRest has just set the idle icon.
  const auto landed = cells[cell]->Visual()->GetItem(0, 0)->GameObject().Get<LuckyChilliBonusIcon>();
  if (landed) landed->PlayAppearAnimation();
}

engine::Task<> LuckyChilliBonusView::PlayJackpotIcons() {
  std::vector<engine::Ref<app::IReelItem>> icons;
  for (const auto& cell : cells)
    if (const auto icon = cell->Visual()->GetItem(0, 0); icon->ItemId() == JACKPOT_IDLE_ICON_ID) {
      slot_machine::ReelItemExtension::PlayAnimation(*icon);
      icons.push_back(icon);
    }
  // An icon that has gone meanwhile counts as finished, and without crowns the condition holds at
  // once.
  co_await engine::Until([&] {
    return std::ranges::none_of(icons, [](const auto& icon) {
      return icon && slot_machine::ReelItemExtension::IsAnimationInProgress(*icon);
    });
  });
}

void LuckyChilliBonusView::AnimateIconsToLight() const {
  for (const auto& cell : cells)
    if (const auto icon = cell->Visual()->GetItem(0, 0)->GameObject().Get<LuckyChilliBonusIcon>())
      icon->GoToLight();
}

}  // namespace themes::luckychilli
