/*
 * Draws the stair of the paid challenge and runs the tour over it. Each state of the event lays
 * the points out anew along a slope, and the scroll is limited to their length. The unlocking runs
 * over the points from the last to the first. The tour places the stair at its top, lets it glide
 * down and then goes on with each press of the player.
 */
#include "PaidChallengeEventWindowWay.h"

#include <ranges>

#include "engine/motion/Tween.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/widgets/Rows.h"

namespace events::paid_challenge {

using namespace engine;

REGISTER(PaidChallengeEventWindowWayPoint)
REGISTER(PaidChallengeEventWindowWay)
REGISTER(PaidChallengeEventWindowTutorialController)

void PaidChallengeEventWindowWayPoint::Show(int number, const PaidChallengeEventQuest& quest, bool isBehind,
                                            bool isPaid, bool isLast) {
  // A finished step that is still the current one has its reward waiting, so it looks completed
  // but has no check mark yet.
  const bool isCollected = quest.finished && isBehind;
  stepLabel->SetText(std::to_string(number));
  current->SetActive(quest.isActive && !quest.finished);
  completed->SetActive(isBehind || quest.finished);
  reward->Show(quest.reward.All());
  paidReward->Show(quest.paidReward.All());
  rewardCheck->SetActive(isCollected);
  paidRewardCheck->SetActive(isCollected && isPaid);
  chest->SetActive(isLast);
  lockAnimator->Play(isPaid ? "Open" : "Locked");
}

void PaidChallengeEventWindowWay::Show(const PaidChallengeEventConfig& now, bool isPaid) {
  int number = 0;
  const auto show = [&](PaidChallengeEventWindowWayPoint& point, const PaidChallengeEventQuest& quest) {
    // The number counts from 0 up to its increment and from 1 after it. The third of three steps
    // lies at twice the offset, is labelled 3 and gets the chest, as 3 is the size of the map.
    const bool isBehind = size_t(number) < now.CurrentStep() || now.isComplete;
    point.Owner().transform.SetPosition(Vector2{xOffset, yOffset} * float(number));
    ++number;
    point.Show(number, quest, isBehind, isPaid, size_t(number) == now.map.size());
  };
  _points = ui::ShowRows(*root, *pointPrefab, now.map, show);
  scroll->SetStartLimit(0);
  // There is one gap fewer than steps: 10 steps at 3.5 end at 31.5. The map has at least one step,
  // or the subtraction would wrap around.
  scroll->SetEndLimit(xOffset * float(now.map.size() - 1));
}

Task<> PaidChallengeEventWindowWay::GlideToBegin(double seconds) {
  SceneObject& content = *scroll->movedTransform;
  co_await Tween::Move(content, scroll->CalculatePositionForValue(0), seconds).SetEase(Ease::InOutQuad);
  // The tween moves the content itself, so the scroll is set to the first step at the end.
  PlaceAt(0);
}

Task<> PaidChallengeEventWindowWay::PlayUnlockAnimation() {
  constexpr double eachAfter = 0.1;
  if (unlockSound) ui::AudioPlayer::PlayOneShot(unlockSound, ui::Channels::Fx);
  beam->SetActive(true);
  const auto points = _points;  // a new state replaces them
  for (const auto& point : points | std::views::reverse) {
    // A point may have gone during the waits. Its turn still takes its time, so 10 points need one
    // second.
    if (point) point->Unlock();
    co_await Seconds(eachAfter);
  }
  co_await Seconds(0.6);
  beam->SetActive(false);
}

// --- The tour

bool PaidChallengeEventWindowTutorialController::IsReady() const { return TheEvent().Running(); }

bool PaidChallengeEventWindowTutorialController::CanStartTutorial() const {
  // Readiness comes first, as the rest reads the state of the event. The tour starts once at most
  // for this controller, and just before the first task is begun.
  return IsReady() && !_wasStarted && !TheEvent().Now().Quest().started &&
         TheEvent().Now().CurrentStep() == 0;
}

void PaidChallengeEventWindowTutorialController::StartTutorial() {
  TutorialElement::StartTutorial();
  _wasStarted = true;
  _glide = Run(ShowWay());
}

void PaidChallengeEventWindowTutorialController::StopTutorial() {
  TutorialElement::StopTutorial();
  // Without this the glide would go on and show the second step after all have been hidden.
  _glide.Stop();
  for (const auto& step : steps) step->SetActive(false);
}

void PaidChallengeEventWindowTutorialController::ShowStep(size_t step) {
  _step = step;
  for (size_t i = 0; i < steps.size(); ++i) steps[i]->SetActive(i == step);
}

Task<> PaidChallengeEventWindowTutorialController::ShowWay() {
  ShowStep(0);
  // The tour begins at the last step. With the default times its explanation appears after 1 + 2
  // seconds.
  way->PlaceAt(TheEvent().Now().map.size() - 1);
  co_await Seconds(delay);
  co_await way->GlideToBegin(scrollAnimDuration);
  ShowStep(1);
}

void PaidChallengeEventWindowTutorialController::MakeStep() {
  // The first step ends with the glide, not by a press. Of three steps, a press leads from 1 to 2,
  // and the next one ends the tour.
  if (_step == 0 || !InProgress()) return;
  if (_step + 1 < steps.size())
    ShowStep(_step + 1);
  else
    StopTutorial();
}

}  // namespace events::paid_challenge
