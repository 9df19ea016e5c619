/*
 * Shows an announcement without a number: triggers the animator, waits until it reports the end or
 * a touch does so in its place, then closes for a second. Derived classes supply the trigger and
 * the sound.
 */
#include "TriggerEmotions.h"

namespace slot_machine {

REGISTER(FreeSpinsEmotion)
REGISTER(BonusGameEmotion)

std::shared_ptr<app::IAction> NoDataEmotion::TryShowEmotion() {
  return std::make_shared<ShowEmotionAction>(*this);
}

bool NoDataEmotion::InProgress() { return _action && _action->InProgress(); }

bool NoDataEmotion::TrySkip() {
  if (!InProgress()) return false;
  // A touch while it closes still returns true, but has nothing left to end.
  if (!_action->IsSeen()) OnAnimationEnd();
  return true;
}

void NoDataEmotion::OnAnimationEnd() {
  if (_action) _action->OnAnimationEnd();
}

engine::Task<> NoDataEmotion::ShowEmotionAction::Process() {
  // Set when the action starts, not when it is made, so touches and animator calls reach the one
  // that plays.
  _emotion._action = this;
  _emotion.animator->SetTrigger(_emotion.StartTrigger());
  co_await UntilTold(_isSeen);
  _emotion.animator->SetTrigger("Close");
  if (_emotion._audioController) _emotion._audioController->Stop();
  co_await engine::Seconds(1);
  CompleteAction();
}

}  // namespace slot_machine
