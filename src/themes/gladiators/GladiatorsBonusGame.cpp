/*
 * Plays the bonus fight. Prepare resets the wheel and opens the choice, ChooseSide passes the
 * chosen side to Ask, and ShowAnswer plays the fight that the answer describes, once ReadFight has
 * checked it. For each step the wheel turns first; then PlayStep moves the fighters while
 * FlyPoints carries the numbers, and both must end before the wheel turns again. PlayFinish closes
 * the show, and the reward handed to FinishGame is the answer's own, not computed from the points.
 */
#include "GladiatorsBonusGame.h"

#include "ui/sound/AudioPlayer.h"

namespace themes::gladiators {

REGISTER(GladiatorsBonusGame)
REGISTER(GladiatorsBonusGameChooser)

using ui::AudioPlayer;

void GladiatorsBonusGame::Prepare(const Data& data) {
  wheelRotator->SetSectors(sectors.size());
  wheelRotator->Owner().transform.SetAngle(0);
  pointsController->Setup(data.Bet());
  chooseView->SetActive(true);
}

// The choice is hidden only when Ask returns true, so a side that is not taken leaves it on the
// screen.
void GladiatorsBonusGame::ChooseSide(bool isLeft) {
  if (Ask(isLeft ? 0 : 1)) chooseView->SetActive(false);
}

// Throws FormatError unless the wheel has a number per sector, initHealth one per fighter, and the
// steps name existing fighters and sectors. The methods that show the fight rely on this and index
// without checks.
GladiatorsBonusGame::Fight GladiatorsBonusGame::ReadFight(const framework::JsonObject& answer) const {
  const auto extra = answer.GetObject("extra");
  Fight fight{.wheel = extra.GetIntArray("gladiators.bonusWheel"),
              .initHealth = extra.GetIntArray("gladiators.initHealth"),
              .userIndex = answer.GetInt("index")};
  const auto require = [](bool holds) {
    if (!holds) throw framework::FormatError("Wrong bonus game data");
  };
  const auto isGladiator = [&](int id) { return id >= 0 && size_t(id) < gladiators.size(); };
  require(fight.wheel.size() == sectors.size() && fight.initHealth.size() == gladiators.size() &&
          isGladiator(fight.userIndex));
  const auto steps = extra.GetObject("gladiators.bonusGame").GetArray("steps");
  for (int i = 0; i < steps.Count(); ++i) {
    const auto step = steps.GetIntArray(i);
    // A step is [striker, sector, damage]: [0, 4, 30] means that the left fighter strikes by
    // sector 4 and the right one loses 30.
    require(step.size() == 3 && isGladiator(step[0]) && step[1] >= 0 && size_t(step[1]) < sectors.size());
    fight.steps.push_back({step[0], step[1], step[2]});
  }
  // ShowAnswer reads the winner from the last step, so there must be one.
  require(!fight.steps.empty());
  return fight;
}

engine::Task<> GladiatorsBonusGame::ShowAnswer(int, framework::JsonObject answer) {
  // Comes first, so that wrong data throws before anything on the screen has changed.
  const Fight fight = ReadFight(answer);
  for (size_t i = 0; i < gladiators.size(); ++i)
    gladiators[i]->Setup(fight.initHealth[i], int(i) == fight.userIndex);
  for (size_t i = 0; i < sectors.size(); ++i) sectors[i]->SetText(std::to_string(fight.wheel[i]));
  // Counting starts at 1: hits of 3 and 5 by the player's fighter make 9, and a win turns that
  // into 18.
  pointsController->SetPoints(1);
  bonusGameAnimator->SetTrigger("Appear");
  AudioPlayer::PlayOneShot(showWheelSound);
  co_await engine::Seconds(wheelApearAnimLength);

  for (const Step& step : fight.steps) {
    const bool isPlayers = step.gladiatorId == fight.userIndex;
    co_await wheelRotator->RotateToSector(step.wheelIndex);
    // Runs beside PlayStep. It is awaited below, so the damage of this step has landed before the
    // next one begins.
    const auto flight = Run(FlyPoints(step, fight.wheel[size_t(step.wheelIndex)], isPlayers));
    co_await PlayStep(step, isPlayers);
    co_await flight;
  }
  co_await PlayFinish(fight.steps.back().gladiatorId == fight.userIndex);
  FinishGame(answer.GetInt64("reward"));
}

engine::Task<> GladiatorsBonusGame::PlayStep(Step step, bool isPlayers) {
  AudioPlayer::PlayOneShot(isPlayers ? userSectorSound : opponentSectorSound);
  wheelWinAnimator->SetTrigger("Win");
  co_await engine::Seconds(delayBeforeGladsMove);
  AudioPlayer::PlayOneShot(hitSound);
  gladiators[size_t(step.gladiatorId)]->PlayHitAnim();
  co_await engine::Seconds(delayBeforeLoserMove);
  AudioPlayer::PlayOneShot(damageSound);
  gladiators[size_t(step.Target())]->PlayDamageAnim();
  co_await engine::Seconds(gladsMoveAnimLength);
}

// The sector's number counts for the player first, when it is his fighter who strikes, and then hurts.
engine::Task<> GladiatorsBonusGame::FlyPoints(Step step, int value, bool isPlayers) {
  const auto from = sectors[size_t(step.wheelIndex)]->Owner().transform.WorldPosition();
  if (isPlayers) {
    // A sector of zero or less ends the player's hit here, with neither points nor damage.
    if (value <= 0) co_return;
    co_await flyingFX->StartRewardAnimationFX(value, from, pointsController->GetPointsPos());
    pointsController->AddPoints(value);
  }
  auto& target = *gladiators[size_t(step.Target())];
  co_await flyingFX->StartRewardAnimationFX(step.points, from, target.GetLabelPosition());
  target.DoDamage(step.points);
}

engine::Task<> GladiatorsBonusGame::PlayFinish(bool hasWon) {
  bonusGameAnimator->SetTrigger(hasWon ? "win" : "lose");
  AudioPlayer::PlayOneShot(hasWon ? winSound : loseSound);
  co_await engine::Seconds(hasWon ? winAnimLength : loseAnimLength);
  // Adding the total to itself doubles it.
  if (hasWon) pointsController->AddPoints(pointsController->GetPoints());
}

}  // namespace themes::gladiators
