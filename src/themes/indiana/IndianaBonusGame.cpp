/*
 * Runs a game of taps in which each new number replaces the one before. Prepare reads the steps
 * and resets the scene, MakeStep reveals the next step, and Choose asks for the step shown last,
 * after which ShowAnswer ends the game with its coins. _isBusy shuts out taps and claims while a
 * number flies and after a claim.
 */
#include "IndianaBonusGame.h"

#include "ui/sound/AudioPlayer.h"

namespace themes::indiana {

REGISTER(IndianaBonusGame)
REGISTER(IndianaBonusGameChooser)

void IndianaBonusGame::Prepare(const Data& data) {
  _steps.clear();
  for (const auto& step : data.GetBonusGameData()) {
    if (step.size() != 2) throw framework::FormatError("Bad data.");
    _steps.push_back({step[0], step[1]});
  }
  if (_steps.empty() || _steps.size() > firePlaces.size())
    throw framework::InvalidOperationError("Steps and torches mismatch.");
  _revealed = 0;
  _isBusy = false;
  // Reveal puts out the flame and the lamp but not their parents: here both light again, and
  // parents beyond the number of steps are hidden.
  for (size_t i = 0; i < firePlaces.size(); ++i)
    for (const auto& light : {firePlaces[i], tries.at(i)}) {
      light->SetActive(true);
      light->Parent()->SetActive(i < _steps.size());
    }
  number->SetText("");
  pointsController->Setup(data.Bet());
  diskTapAnimation->SetTrigger("Reset");
  descriptionInitial->SetActive(true);
  descriptionWhileStep->SetActive(false);
  claimNowButton->SetActive(false);
}

void IndianaBonusGame::MakeStep() {
  // The exchange stands last, so that a tap refused for another reason doesn't leave the game
  // busy.
  if (!InProgress() || _revealed == _steps.size() || std::exchange(_isBusy, true)) return;
  StopHint();
  Run(Reveal(_revealed++));
}

engine::Task<> IndianaBonusGame::Reveal(size_t step) {
  descriptionInitial->SetActive(false);
  claimNowButton->SetActive(false);
  ui::AudioPlayer::PlayWitoutFadeIn(torchOffSound, ui::Channels::Fx, true);
  firePlaces[step]->SetActive(false);
  number->SetText(std::to_string(_steps[step].points));
  diskTapAnimation->SetTrigger("Tap");
  const auto flight = flyingPointsController->StartRewardAnimationFX(
      spark, firePlaces[step]->transform.WorldPosition(), tries.at(step)->transform.WorldPosition());
  co_await flyingPointsController->StartRewardAnimationFX(
      _steps[step].points, number->Owner().transform.WorldPosition(), pointsController->GetPointsPos());
  // Set rather than added, since only the latest number counts.
  pointsController->SetPoints(_steps[step].points);
  co_await flight;
  tries[step]->SetActive(false);
  // Has to be cleared before Choose, which refuses while it is set.
  _isBusy = false;
  if (_revealed == _steps.size()) co_return Choose();
  descriptionWhileStep->SetActive(true);
  claimNowButton->SetActive(true);
}

void IndianaBonusGame::Choose() {
  // Three torches out ask for step 2, counted from 0. If Ask refuses, nothing here changes.
  if (_revealed == 0 || _isBusy || !Ask(int(_revealed) - 1)) return;
  _isBusy = true;
  descriptionWhileStep->SetActive(false);
  claimNowButton->SetActive(false);
  diskTapAnimation->SetTrigger("Win");
}

engine::Task<> IndianaBonusGame::ShowAnswer(int step, framework::JsonObject) {
  FinishGame(_steps.at(size_t(step)).coins);
  co_return;
}

}  // namespace themes::indiana
