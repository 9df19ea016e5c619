/*
 * Takes a window through its life: OpenWindow stores the request, switches the object on and
 * starts the animation; Close starts the farewell; FinishClosing puts the state back and tells the
 * listeners. Close gets there through CloseLater if there is a farewell to wait for, otherwise
 * directly, and CloseAtOnce skips the wait. The flags _isOpen and _isClosing make sure that a
 * window closes once for each opening, whichever of these ways comes first.
 */
#include "BaseWindow.h"

#include "WindowAudioController.h"
#include "WindowManager.h"
#include "app/services/GlobalComponents.h"
#include "engine/World.h"
#include "engine/touch/BoxCollider.h"
#include "engine/touch/TouchItem.h"
#include "framework/analytics/GameAnalytics.h"

namespace ui {

using namespace engine;

void BaseWindow::Show(WindowInfo info) { WindowManager::Current().ShowWindow(std::move(info)); }

void BaseWindow::OpenWindow(WindowInfo info) {
  _info = std::move(info);
  app::GlobalComponents::TrackFPSForCurrentScene("window." + std::string(NameOf(_info->type)), 1.5);
  app::GlobalComponents::UpdateCrashLogInfo();
  TrackAction("open");
  _isOpen = true;
  Owner().SetActive(true);
  if (const auto sounds = Owner().Get<WindowAudioController>()) sounds->OnWinOpen();
  if (!windowAnimator) windowAnimator = Owner().Get<Animator>();
  if (windowAnimator) windowAnimator->SetTrigger("Appear");
  // An object under an inactive parent is still inactive here, and then goes without the shield.
  if (IsActiveAndEnabled()) Run(ShieldAtFirst());
}

bool BaseWindow::TryClose() {
  Close();
  return true;
}

void BaseWindow::Close() {
  // _isOpen stays true during the farewell, so _isClosing has to stop a second call.
  if (!_isOpen || _isClosing) return;
  TrackAction("close");
  _isClosing = true;
  ShowWayOut(false);
  if (const auto sounds = Owner().Get<WindowAudioController>()) sounds->OnWinClose();
  // A hidden window has no farewell to show and closes within this call.
  if (WaitBeforeCloseTime() > 0 && IsActiveAndEnabled()) {
    ShieldButtons();
    Run(CloseLater());
  } else {
    FinishClosing();
  }
}
std::function<void()> BaseWindow::ClosesThis() {
  return IfAlive(this, [this, opened = _info] {
    // Compares the request itself, not its content: the same window opened again has another one,
    // and stays.
    if (_info == opened) Close();
  });
}
void BaseWindow::CloseAtOnce() {
  // Also cuts short a farewell that is under way. If none was, no "close" is tracked.
  if (_isOpen) FinishClosing();
}
// Whoever hides or destroys a window has closed it.
void BaseWindow::OnDisable() { CloseAtOnce(); }

// A quick second tap on what has opened the window is no answer: nobody has read it yet.
Task<> BaseWindow::ShieldAtFirst() {
  constexpr double glance = 0.3;
  ShieldButtons();
  co_await RealSeconds(glance);
  // If the window began to close within the glance, the shield must stay until FinishClosing.
  if (!_isClosing) _shield->SetActive(false);
}

// What was chosen is chosen: a second tap while the window fades does nothing.
void BaseWindow::ShieldButtons() {
  // At -15 it also covers the way out, which lies at -13.
  constexpr float side = 100, nearerThanAll = -15;
  if (!_shield) {
    _shield = &Owner().AddChild("Shield");
    _shield->transform.SetPosition({0, 0, nearerThanAll});
    _shield->Add<BoxCollider>([](BoxCollider& area) { area.size = {side, side}; });
    _shield->Add<TouchItem>();
  }
  _shield->SetActive(true);
}

void BaseWindow::ShowWayOut(bool isShown) {
  // Late callers may still ask for the cross while the window fades.
  if (isShown && _isClosing) return;
  constexpr float nearerThanAll = -13;
  const auto model = GetWorld().assets.Find<SceneObject>("kit/way-out");
  if (!_wayOut && isShown && model) {
    _wayOut = &model->Clone(Owner());
    _wayOut->transform.SetPosition({0, 0, nearerThanAll});
  }
  if (_wayOut) _wayOut->SetActive(isShown);
}

Task<> BaseWindow::CloseLater() {
  co_await Run(WaitClose());
  FinishClosing();
}
Task<> BaseWindow::WaitClose() {
  // Still true from the last closing if the animation reported its end then.
  _hasFaded = false;
  if (windowAnimator) windowAnimator->SetTrigger("Close");
  const FrameTime& now = GetWorld().Now();
  // The animation may end the wait early; the time limit ends it if no report comes.
  for (const double end = now.real + WaitBeforeCloseTime(); now.real < end && !_hasFaded;)
    co_await NextFrame();
}

void BaseWindow::FinishClosing() {
  // Goes first: switching the object off below calls OnDisable, which would otherwise finish the
  // closing again.
  _isOpen = _isClosing = false;
  GetWorld().Guard([&] { OnClosed(); });
  if (_shield) _shield->SetActive(false);
  ShowWayOut(false);
  if (windowAnimator) {
    // A trigger left over would play at the next opening.
    windowAnimator->ResetTrigger("Appear");
    windowAnimator->ResetTrigger("Close");
  }
  if (DisableGoOnClose()) Owner().SetActive(false);
  // Fired last, so that listeners find the window closed and may open it again.
  OnWindowClose.Fire(*this);
}

void BaseWindow::TrackAction(const std::string& action, std::function<void()> onSuccess,
                             std::function<void()> onError) const {
  // For an untracked window neither callback is called.
  if (IsTrackable())
    framework::WindowActionAnalytics::TrackWindowAction(std::string(NameOf(GetWindowType())), action,
                                                        std::move(onSuccess), std::move(onError));
}

void BaseWindow::ToDark() { Owner().SetLayerOfTree(GetWorld().Layer("WindowsInBack")); }
void BaseWindow::ToLight() { Owner().SetLayerOfTree(GetWorld().Layer("Windows")); }

}  // namespace ui
