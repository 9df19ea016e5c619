/*
 * Shows a bonus game whose outcome is drawn beforehand. Prepare checks the data and resets wheels,
 * characters and counter; ShowStep then plays one step, with the button off while the wheels turn.
 * The outer colour of the last step names the winner, whose points go to the counter. These points
 * are only for show: the reward in the data is not used here.
 */
#include "ZeusBonusGame.h"

#include <algorithm>

namespace themes::zeus {

REGISTER(ZeusBonusGame)

void ZeusBonusGame::Prepare(const Data& data) {
  constexpr size_t maxSteps = 9;
  const auto& [steps, extra, reward] = data.played;
  const auto isColour = [&](int colour) { return colour >= 0 && size_t(colour) < characters.size(); };
  // All checks come before the first change to the scene, so refused data leaves wheels,
  // characters and points as they were. Later code indexes by colour without checking again.
  if (steps.size() > maxSteps || extra.bets.size() != characters.size() ||
      !std::ranges::all_of(steps,
                           [&](const auto& step) { return isColour(step.outer) && isColour(step.inner); }))
    throw framework::ArgumentError("Wrong bonus game data", "data");
  bigWheel->SetupWheel();
  smallWheel->SetupWheel();
  for (size_t i = 0; i < characters.size(); ++i) characters[i]->Reset(extra.bets[i]);
  pointsController->Setup(data.bet);
  Arm(true);
}

void ZeusBonusGame::Arm(bool on) const {
  spinButton->SetEnabled(on);
  spinButton->Owner().Get<engine::Animator>()->SetTrigger(on ? "on" : "push");
}

void ZeusBonusGame::TurnWheel() {
  // A press during a running step does nothing.
  if (!IsShowing()) Pick(0);
}

engine::Task<> ZeusBonusGame::ShowStep(ZeusBonusGameStep step, int) {
  Arm(false);
  // Both turns are started before either is awaited, so the wheels move together. The button and
  // the winner wait for both, so the last doubling is already in the winner's points.
  const auto big = Run(TurnBigWheel(step.outer)), small = Run(TurnSmallWheel(step.inner));
  co_await big;
  co_await small;
  if (StepsLeft() > 0)
    Arm(true);
  else
    co_await ShowWinner(step.outer);
}

// The colours follow one another around the wheel, so that each has three sectors. It stops at one of the two
// that lie next to where it began.
engine::Task<> ZeusBonusGame::TurnBigWheel(int colour) {
  const int size = bigWheel->wheelSize;
  // Colour 0 stops at 10 or 2, colour 3 at 1 or 5, with 12 sectors. Adding size keeps the sum from
  // going below zero before the %.
  co_await bigWheel->TurnTo((colour + 4 * GetWorld().random.Range(0, 2) - 2 + size) % size);
  const auto& character = characters[size_t(colour)];
  // The spark's goal is read before TurnOnLamp counts the lamp, so it flies to the very one that
  // lights up next.
  co_await flyingFX->StartRewardAnimationFX(
      lampSparks[size_t(colour)], bigWheel->light->transform.WorldPosition(), character->NextLampPosition());
  character->TurnOnLamp();
}

engine::Task<> ZeusBonusGame::TurnSmallWheel(int colour) {
  const int size = smallWheel->wheelSize;
  // The colours are shifted by one sector here: colour 0 stops at 11, colour 3 at 2.
  co_await smallWheel->TurnTo((colour - 1 + size) % size);
  const auto& character = characters[size_t(colour)];
  co_await flyingFX->StartRewardAnimationFX(pointsSparks[size_t(colour)],
                                            smallWheel->light->transform.WorldPosition(),
                                            character->pointsLabel->Owner().transform.WorldPosition());
  character->IncresePoints();
}

engine::Task<> ZeusBonusGame::ShowWinner(int colour) {
  const auto& winner = characters[size_t(colour)];
  winner->ShowWinFX();
  // Without points nothing flies and nothing is added, though the win effect still shows.
  if (winner->Points() <= 0) co_return;
  co_await flyingFX->StartRewardAnimationFX(winner->Points(),
                                            winner->pointsLabel->Owner().transform.WorldPosition(),
                                            pointsController->GetPointsPos());
  pointsController->AddPoints(winner->Points());
}

}  // namespace themes::zeus
