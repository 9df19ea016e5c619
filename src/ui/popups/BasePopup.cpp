/*
 * Slides a popup in, keeps it for its show time and slides it out. Opened starts the clock that
 * OnUpdate watches, and Closed hides the popup and tells those who wait. _isWanted holds the
 * latest wish, so a popup played again while it slides out is reopened by Closed.
 */
#include "BasePopup.h"

#include "engine/World.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/windows/WindowManager.h"

namespace ui {

using engine::IfAlive;

REGISTER(BasePopup)

static const engine::PerWorld<engine::Ref<BasePopup>> current;  // the one that played last

void BasePopup::OnCreate() {
  for (engine::Curve* curve : {&openCurve, &closeCurve})
    if (curve->empty()) *curve = engine::Curve::EaseInOut();
}

void BasePopup::Init() {
  transformToAnimate->transform.SetPosition(closedPosition);
  Show(false);
}

void BasePopup::Play() {
  // Playing the same popup again must not stop it, hence the comparison with this.
  const auto before = std::exchange(*current, engine::Ref<BasePopup>(this));
  if (before && before != this && before->stopable) before->StopImmediately();
  _isWanted = true;
  if (InProgress()) return;
  OnPlay();
  PlayOpenAnimation();
  if (openSound) PlaySound();
}

void BasePopup::PlaySound() { AudioPlayer::PlayWitoutFadeIn(openSound, Channels::Hint); }

void BasePopup::PlayOpenAnimation() {
  if (locked) return;
  _isClosing = false;
  // A hidden popup starts from the closed position, and a visible one moves on from where it is.
  if (!transformToAnimate->IsActive()) transformToAnimate->transform.SetPosition(closedPosition);
  Show(true);
  _slide = engine::Tween::Move(*transformToAnimate, openedPosition, openAnimationDuration)
               .SetEase(openCurve)
               .OnEnd(IfAlive(this, &BasePopup::Opened));
}

void BasePopup::Opened() {
  GetWorld().Raise(OnHintOpened);
  if (!_isWanted) return PlayCloseAnimation(nullptr);
  if (!Owner().IsActiveInHierarchy()) return StopImmediately();
  _openSince = GetWorld().Now().game;
}

void BasePopup::OnUpdate() {
  if (!_openSince) return;
  const double now = GetWorld().Now().game;
  // Nobody reads what a window covers, so its time begins when that has closed.
  const bool isInWindow = Owner().layer == GetWorld().Layer("Windows");
  // With a duration of 3, a window that closes at second 10 leaves the popup until 13.
  if (!isInWindow && WindowManager::Current().IsAnyWindowOpened()) _openSince = now;
  if (now - *_openSince >= popupShowDuration) Stop();
}

void BasePopup::StopWithCallback(std::function<void()> onComplete) {
  _isWanted = false;
  PlayCloseAnimation(std::move(onComplete));
  _openSince.reset();
}

void BasePopup::PlayCloseAnimation(std::function<void()> onComplete) {
  // Stored before the early return, so a callback that comes during the closing is still called at
  // its end.
  if (onComplete) _onCloseComplete.push_back(std::move(onComplete));
  if (locked || (_isClosing && _slide.IsPlaying())) return;
  _isClosing = true;
  _slide.Kill();
  _slide = engine::Tween::Move(*transformToAnimate, closedPosition, closeAnimationDuration)
               .SetEase(closeCurve)
               .OnEnd(IfAlive(this, &BasePopup::Closed));
}

void BasePopup::Closed() {
  Show(false);
  GetWorld().Raise(OnHintClosed);
  TellWhoWaits();
  if (_isWanted) PlayOpenAnimation();
}

void BasePopup::TellWhoWaits() {
  // The list is emptied first, so a callback may stop the popup again and add another without
  // changing the list being walked.
  for (const auto& call : std::exchange(_onCloseComplete, {})) GetWorld().Guard(call);
}

void BasePopup::StopImmediately() {
  _isWanted = false;
  _slide.Kill();
  _openSince.reset();
  // Show does nothing while locked, so the lock has to go first.
  locked = false;
  transformToAnimate->transform.SetPosition(closedPosition);
  Show(false);
  TellWhoWaits();
}

void BasePopup::Show(bool show) {
  if (locked) return;
  for (const auto& object : additionalObjectsToShow)
    if (object) object->SetActive(show);
  transformToAnimate->SetActive(show);
  OnShow(show);
}

}  // namespace ui
