/*
 * Lays a hand on the table and keeps it there between calls. UpdateData compares the hand with the
 * cards already lying, shifts those, and deals the rest, so a hand may only grow until Clear
 * empties the table for the next game. While it runs, IsBusy holds back the player's choice.
 */
#include "GangstersBonusGameView.h"

#include <algorithm>
#include <numeric>

#include "engine/Finally.h"
#include "engine/motion/Tween.h"
#include "ui/sound/AudioPlayer.h"

namespace themes::gangsters {

REGISTER(GangstersBonusGameView)

using engine::Tween;

int GangstersBonusData::Sum() const { return std::accumulate(rate.begin(), rate.end(), 0); }

void GangstersBonusGameView::Clear() {
  for (const auto& one : std::exchange(_cards, {})) one->Owner().Destroy();
  pointsHint->SetActive(false);
  _isBusy = false;
}

// A longer row lies closer together.
engine::Vector3 GangstersBonusGameView::PlaceOf(size_t index, size_t count) const {
  // With places from x = 0 to 10 and posAmount 6, up to six cards lie 2 apart, and eleven lie 1
  // apart. The small step in z keeps overlapping cards at different depths. posAmount must be at
  // least 2, or a single card would divide by zero.
  const auto first = firstCardPos->transform.Position(), last = lastCardPos->transform.Position();
  const float spacing = (last.x - first.x) / float(std::max(count, size_t(posAmount)) - 1);
  return {first.x + spacing * float(index), first.y, first.z - 0.05f * float(index)};
}

void GangstersBonusGameView::ShowPoints(int points) {
  pointsLabel->SetText(std::to_string(points) + "/" + std::to_string(TARGET_POINTS));
}

engine::Task<> GangstersBonusGameView::UpdateData(GangstersBonusData hand) {
  _isBusy = true;
  // Clears the flag however the coroutine ends, or the game would take no more choices.
  const engine::Finally rest([this] { _isBusy = false; });
  co_await engine::Seconds(startDelay);
  const size_t count = hand.cards.size();
  for (size_t i = 0; i < _cards.size(); ++i) Tween::Move(_cards[i]->Owner(), PlaceOf(i, count), hintMoveTime);
  for (size_t i = _cards.size(); i < count; ++i) {
    auto& dealt = card->Owner().Clone(Owner());
    _cards.push_back(dealt.Get<GangstersBonusGameCard>());
    _cards.back()->Show(hand.cards[i]);
    const auto place = PlaceOf(i, count);
    // The card starts at the deck but already at its final depth, so it keeps its order in the row
    // during the flight.
    dealt.transform.SetPosition({deck->transform.Position().x, deck->transform.Position().y, place.z});
    dealt.SetActive(true);
    ui::AudioPlayer::PlayOneShot(cardFlipSound);
    Tween::Move(dealt, place, cardFlyTime).SetEase(engine::Ease::OutCubic);
    co_await engine::Seconds(delayBetweenCards);

    // The hint appears in place over the first card and glides along after that.
    const float y = pointsHint->transform.Position().y;
    if (pointsHint->IsActive())
      Tween::Move(*pointsHint, engine::Vector2{place.x, y}, hintMoveTime);
    else
      pointsHint->transform.SetPosition({place.x, y, pointsHint->transform.Position().z});
    pointsHint->SetActive(true);
    // The sum so far: points of 10, 5 and 9 show 10/21, 15/21, 24/21.
    ShowPoints(std::accumulate(hand.rate.begin(), hand.rate.begin() + std::min(i + 1, hand.rate.size()), 0));
  }
  co_await engine::Seconds(cardFlyTime);
}

void GangstersBonusGameView::PlayGameFinishAnim(int points) {
  for (const auto& one : _cards)
    if (points == TARGET_POINTS)
      one->PlayWinAnim();
    else if (points > TARGET_POINTS)
      one->PlayLoseAnim();
  ui::AudioPlayer::PlayOneShot(points == TARGET_POINTS  ? winSound
                               : points > TARGET_POINTS ? loseSound
                                                        : collectSound);
}

}  // namespace themes::gangsters
