/*
 * Shows a voyage by dice whose throws are already decided. Prepare lays out the points and goes
 * through the throws once without pictures, to learn what is left for the chest. Then each
 * MakeStep shows one throw: the dice, their points, the walk and the loot. These share _position,
 * which MoveTo advances and Loot reads.
 */
#include "PiratesBonusGame.h"

#include "engine/motion/Tween.h"
#include "ui/sound/AudioPlayer.h"

namespace slot_machine {

REGISTER(PiratesBonusMapPoint)
REGISTER(PiratesBonusGame)

using ui::AudioPlayer;

// The token keeps its own depth.
static engine::Vector2 Flat(const engine::Vector3& place) { return {place.x, place.y}; }

// Parts that the scene lacks are skipped. An empty MapPointData clears the point, as Prepare does
// for the chest.
void PiratesBonusMapPoint::Set(const MapPointData& data) {
  if (coins) coins->SetActive(data.money > 0);
  if (coinsLabel) coinsLabel->SetText(std::to_string(data.money));
  if (dice) dice->SetActive(data.attempt);
  if (animator) animator->SetTrigger("Reset");
}

// Never goes back or past the chest: with 8 points on the map, a 5 thrown at 6 gives 8, the chest.
// The clamp comes before the cast, where a negative number would become huge.
size_t PiratesBonusGame::After(size_t position, int dice) const {
  return std::min(position + size_t(std::clamp(dice, 0, 6)), Chest());
}

void PiratesBonusGame::Prepare(const Data& data) {
  const auto& [steps, map, position, reward] = data.played;
  // The extra one is the chest. A position equal to the map's size is allowed and starts the token
  // there.
  if (map.size() + 1 > mapPoints.size() || position < 0 || size_t(position) > map.size())
    throw framework::ArgumentError("The map has points that the room lacks", "map");
  // With 10 points in the scene and 6 on the map, i + 7 >= 10 holds from i = 3, so the first three
  // are hidden.
  for (size_t i = 0; i < mapPoints.size(); ++i)
    mapPoints[i]->Owner().SetActive(i + map.size() + 1 >= mapPoints.size());
  for (size_t i = 0; i < map.size(); ++i) PointAt(i).Set(map[i]);
  PointAt(Chest()).Set({});

  // What is left for the chest when all that is found on the way has been counted.
  _chestReward = reward;
  _position = size_t(position);
  // With a bet of 10, a 4 that stops at money 3 takes 70 from the reward. The chest has no entry
  // in the map, hence the check before reading it.
  for (const int dice : steps) {
    _position = After(_position, dice);
    _chestReward -= data.bet * (dice + (_position < Chest() ? map[_position].money : 0));
  }
  // Back to the start, since the loop has left _position at the end of the voyage.
  _position = size_t(position);
  taz->transform.SetWorldPosition(Flat(PointAt(_position).Owner().transform.WorldPosition()));
  if (chestAnimator) chestAnimator->SetTrigger("Reset");
  pointsController->Setup(data.bet);
}

void PiratesBonusGame::MakeStep() {
  // A call during a throw is dropped, because two walks at once would both move _position. The 0
  // is a filler that ShowStep ignores.
  if (!IsShowing()) Pick(0);
}

engine::Task<> PiratesBonusGame::ShowStep(int dice, int) {
  AudioPlayer::PlayOneShot(dicesRoll);
  co_await engine::Seconds(diceScatterDelay);
  co_await diceScatter->Dice(dice);
  AudioPlayer::PlayOneShot(animateRewardSound);
  co_await flyFX->StartRewardAnimationFX(dice, diceScatter->Owner().transform.WorldPosition(),
                                         pointsController->GetPointsPos());
  pointsController->AddPoints(dice);
  co_await engine::Seconds(tazMoveDelay);
  co_await MoveTo(After(_position, dice));
  co_await Loot();
}

engine::Task<> PiratesBonusGame::MoveTo(size_t target) {
  while (_position < target) {
    const auto& next = PointAt(++_position).Owner().transform.WorldPosition();
    AudioPlayer::PlayOneShot(shipMove);
    // The margin of 0.1 keeps a step that goes almost straight up or down from turning the token.
    const bool isToTheLeft = next.x < taz->transform.WorldPosition().x - 0.1f;
    taz->transform.SetScale(engine::Vector3{isToTheLeft ? -1.f : 1.f, 1, 1});
    co_await engine::Tween::Move(*taz, Flat(next), tazStepTime, engine::Tween::Space::World);
    if (const auto& reached = PointAt(_position).animator) reached->SetTrigger("Reached");
  }
}

engine::Task<> PiratesBonusGame::Loot() {
  const auto place = PointAt(_position).Owner().transform.WorldPosition();
  if (_position == Chest()) {
    AudioPlayer::PlayOneShot(chestOpen);
    if (chestAnimator) chestAnimator->SetTrigger("Open");
    if (_chestReward <= 0) co_return;
    // The chest's rest is in coins and goes to the reward, while finds on the way are in bets and
    // go to the points.
    co_await flyFX->StartRewardAnimationFX(_chestReward, place, pointsController->GetRewardPos());
    pointsController->AddReward(_chestReward);
    co_return;
  }
  const auto& found = GetPlayed().map[_position];
  if (found.money > 0) {
    AudioPlayer::PlayOneShot(coinsLoot);
    co_await flyFX->StartRewardAnimationFX(found.money, place, pointsController->GetPointsPos());
    pointsController->AddPoints(found.money);
  }
  // Only shown here: the throw itself must already be among the steps, whose number doesn't
  // change.
  if (found.attempt) {
    AudioPlayer::PlayOneShot(turnLoot);
    diceScatter->PlayAddAttempt();
  }
}

}  // namespace slot_machine
