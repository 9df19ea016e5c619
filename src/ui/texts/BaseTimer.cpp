/*
 * Counts down with an optional countdown that is empty while nothing runs. StartTimer fills it and
 * OnUpdate shows it; at the end, or when stopped, DisableTimer empties it before OnComplete calls
 * back.
 */
#include "BaseTimer.h"

#include <algorithm>

#include "engine/SceneObject.h"
#include "framework/texts/StringUtils.h"

namespace ui {

REGISTER(BaseTimer)

void BaseTimer::StartTimer(std::optional<app::Countdown> time, std::function<void()> onComplete) {
  _onComplete = std::move(onComplete);
  _time = time;
  if (!time) {
    DisableTimer();
    return OnComplete();
  }
  Owner().SetActive(true);
  OnStartTimer();
  // The label is right at once, without waiting for a frame, and a countdown with nothing left
  // ends here.
  if (IsActiveAndEnabled()) OnUpdate();
}

void BaseTimer::StopTimer(bool callCompleteEvent) {
  if (!_time) return;
  DisableTimer();
  if (callCompleteEvent) OnComplete();
}

double BaseTimer::GetTimeFloat() const { return _time ? std::max(_time->Left(), 0.) : 0; }

void BaseTimer::DisableTimer(bool hide) {
  _time.reset();
  Owner().SetActive(!hide);
}

void BaseTimer::OnUpdate() {
  if (!_time) return;
  ShowTime(GetTime());
  OnLabelUpdate();
  if (GetTimeFloat() > 0) return;
  // This comes before the callback, which may start the timer again; afterwards it would wipe out
  // the new countdown.
  DisableTimer();
  OnComplete();
}

void BaseTimer::ShowTime(int64_t seconds) {
  if (!timerLabel) timerLabel = engine::ITextView::On(Owner());
  if (timerLabel) timerLabel->SetText(framework::StringUtils::TimeToTimerString(seconds));
}

// The callback is taken out before it runs, so it is called once and may itself set a new one
// through StartTimer.
void BaseTimer::OnComplete() { engine::Fire(std::exchange(_onComplete, nullptr)); }

}  // namespace ui
