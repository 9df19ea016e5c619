/*
 * Runs a task that waits, then moves one hand from place to place and lets it tap until StopHint
 * ends it. The hand is cloned at its first use and kept for later hints.
 */
#include "BonusGameHandHintController.h"

#include "engine/motion/Animator.h"

namespace slot_machine {

REGISTER(BonusGameHandHintController)

void BonusGameHandHintController::StartHint() {
  if (!_hint.IsRunning()) _hint = Run(Show());
}

void BonusGameHandHintController::StopHint() {
  // The task has to end too, or its next round would show the hand again.
  _hint.Stop();
  if (_hand) _hand->SetActive(false);
}

engine::SceneObject& BonusGameHandHintController::Hand() {
  if (!_hand) {
    _hand = &handPrefab->Clone(Owner());
    _hand->transform.Reset();
  }
  return *_hand;
}

engine::Task<> BonusGameHandHintController::Show() {
  constexpr double secondsToTap = 0.05;
  constexpr double secondsOfTap = 0.6;

  co_await engine::Seconds(waitBeforeShow);
  // With two places the steps 0, 1, 2 tap on the first, the second and the first again, 0.65
  // seconds apart.
  for (size_t step = 0;; ++step) {
    auto& hand = Hand();
    if (!positions.empty())
      if (const auto& place = positions[step % positions.size()])
        hand.transform.SetWorldPosition(place->transform.WorldPosition());
    hand.SetActive(true);
    co_await engine::Seconds(secondsToTap);
    if (const auto animator = hand.Get<engine::Animator>()) animator->SetTrigger("Play");
    co_await engine::Seconds(secondsOfTap);
  }
}

}  // namespace slot_machine
