#include "WinEmotion.h"

#include "app/services/GlobalComponents.h"
#include "engine/World.h"
#include "ui/texts/TextRunnerExtension.h"

namespace slot_machine {

REGISTER(WinEmotion)

using engine::IfAlive;
using engine::Seconds;
using engine::Until;

std::shared_ptr<WinEmotion::ShowEmotionAction> WinEmotion::CreateAction(int64_t reward) {
  return std::make_shared<ShowEmotionAction>(
      ShowEmotionAction::Look{animator, rewardLabel, _audioController, animationsLength, skipBlockLength},
      reward, this);
}

std::shared_ptr<app::IAction> WinEmotion::TryShowEmotion(int64_t reward) {
  const auto action = CreateAction(reward);
  const std::weak_ptr<ShowEmotionAction> link = action;
  action->OnActionStart.Subscribe(IfAlive(this, [this, link] { _action = link.lock(); }));
  action->OnActionEnd.Subscribe(IfAlive(this, [this] { _action = nullptr; }));
  return action;
}

bool WinEmotion::TrySkip() {
  if (!_action) return false;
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
  OnActionStart.Fire();
  PlaySound();
  _look.label->SetValue("");
  _look.animator->SetTrigger("WinReward");
  app::GlobalComponents::TrackFPSForCurrentScene("emotion.Win", 1.5);
  app::GlobalComponents::UpdateCrashLogInfo();
  co_await Until([this] { return _isIntroOver; });

  if (CanBeSkipped()) _countingSince = ContainingObject().GetWorld().Now().game;
  ui::TextRunnerExtension::Animate(_look.label, 0, _reward, IfAlive(this, [this] { _isCounted = true; }),
                                   _look.animationsLength);
  co_await Until([this] { return _isCounted; });
  _countingSince.reset();
  if (_look.sounds) _look.sounds->Stop();
  co_await AfterCount();

  co_await Seconds(1);
  _look.animator->SetTrigger("Close");
  co_await Seconds(1);
  CompleteAction();
}

void WinEmotion::ShowEmotionAction::Skip() {
  const double now = ContainingObject().GetWorld().Now().game;
  if (!_countingSince || now - *_countingSince <= _look.skipBlockLength) return;
  _countingSince.reset();
  ui::TextRunnerExtension::Animate(_look.label, _reward, _reward, nullptr, 0);
  _isCounted = true;
}

void WinEmotion::ShowEmotionAction::OnComplete() { OnActionEnd.Fire(); }

}  // namespace slot_machine
