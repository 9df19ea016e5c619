/*
 * Counts a reward up from zero between an intro and a closing animation. TryShowEmotion makes an
 * action that registers itself with the component when it starts; from then on touches and the
 * animator's call go to it. Its coroutine waits on flags which these calls set, and derived
 * actions can add a step through AfterCount.
 */
#include "WinEmotion.h"

#include "app/services/GlobalComponents.h"
#include "engine/World.h"
#include "ui/texts/TextRunnerExtension.h"

namespace slot_machine {

REGISTER(WinEmotion)

using engine::IfAlive;
using engine::Seconds;
using engine::Until;

WinEmotion::Look WinEmotion::GetLook() const {
  return {animator, rewardLabel, _audioController, animationsLength};
}

std::shared_ptr<WinEmotion::ShowEmotionAction> WinEmotion::CreateAction(int64_t reward) {
  return std::make_shared<ShowEmotionAction>(GetLook(), reward, this);
}

std::shared_ptr<app::IAction> WinEmotion::TryShowEmotion(int64_t reward) {
  const auto action = CreateAction(reward);
  // An action may wait in a queue behind another, so _action changes at the start and not here.
  action->onStart =
      IfAlive(this, [this, own = engine::Ref<ShowEmotionAction>(action.get())] { _action = own; });
  return action;
}

bool WinEmotion::InProgress() { return _action && _action->InProgress(); }

bool WinEmotion::TrySkip() {
  if (!InProgress()) return false;
  _action->Skip();
  return true;
}

void WinEmotion::OnAnimationEnd() {
  if (_action) _action->OnAnimationEnd();
}

void WinEmotion::ShowEmotionAction::PlaySound() {
  if (_look.sounds) _look.sounds->PlayWinSound();
}

engine::Task<> WinEmotion::ShowEmotionAction::Process() {
  engine::Fire(onStart);
  PlaySound();
  _look.label->SetValue("");
  _look.animator->SetTrigger("WinReward");
  app::GlobalComponents::TrackFPSForCurrentScene("emotion.Win", 1.5);
  app::GlobalComponents::UpdateCrashLogInfo();
  co_await UntilTold(_isIntroOver);

  const std::function<void()> end = IfAlive(this, [this] { _isCounted = true; });
  // After a touch during the intro the length is 0 and the wait below ends at once.
  ui::TextRunnerExtension::Animate(_look.label, 0, _reward, end, _isSkipped ? 0 : _look.animationsLength);
  co_await Until([this] { return _isCounted || _isSkipped; });
  if (_look.sounds) _look.sounds->Stop();
  // A touch in mid-count leaves the label at some number between, so the whole reward is set over
  // it.
  if (_isSkipped) ui::TextRunnerExtension::Animate(_look.label, _reward, _reward, nullptr, 0);
  co_await AfterCount();

  constexpr double lastLook = 1, afterTouch = 0.5, closing = 0.5;
  // The length is chosen once, when this wait begins, so a touch during the last look doesn't
  // shorten it.
  co_await Seconds(_isSkipped ? afterTouch : lastLook);
  _look.animator->SetTrigger("Close");
  co_await Seconds(closing);
  CompleteAction();
}

// Both flags are needed: the first wait watches the intro alone.
void WinEmotion::ShowEmotionAction::Skip() { _isSkipped = _isIntroOver = true; }

void WinEmotion::ShowEmotionAction::OnComplete() { ContainingObject().GetWorld().Raise(OnActionEnd); }

}  // namespace slot_machine
