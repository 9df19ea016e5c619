/*
 * Moves a progress bar and its label to a new value with a tween, and lets a follower ride on the
 * end of the filled part. Each shown value passes through Show, which updates bar and label and
 * then raises onProgressUpdate. SetValue counts the values set, and Complete raises
 * onProgressComplete once for each when the bar rests. The follower hangs on these two events
 * alone.
 */
#include "AnimatedProgressBar.h"

#include <algorithm>
#include <cmath>

#include "engine/World.h"
#include "framework/texts/Locale.h"

namespace ui {

REGISTER(AnimatedProgressBar)
REGISTER(AnimatedProgressFollower)

std::string AnimatedProgressBar::FormLabelText(float value) const {
  // At most two decimals: 0.125 gives "12.5" and 0.5 gives "50", each before the suffix.
  return framework::Locale::CurrentCulture().Format(double(value) * 100, "0.##") + textLabelSuffix;
}

void AnimatedProgressBar::Show(float value) {
  _value = std::clamp(value, 0.f, 1.f);
  if (progressBar) progressBar->SetValue(_value);
  if (textLabel) textLabel->SetText(FormLabelText(_value));
  GetWorld().Raise(onProgressUpdate, _value);
}

void AnimatedProgressBar::Complete() {
  // The count is cleared before the first event, so a value that a subscriber sets starts a count
  // of its own.
  for (int left = std::exchange(_running, 0); left > 0; --left) GetWorld().Raise(onProgressComplete);
}

void AnimatedProgressBar::Reset(float value) {
  _tween.Kill();
  Show(value);
  _targetValue = _value;
  Complete();
}

void AnimatedProgressBar::SetValue(float value) {
  value = std::clamp(value, 0.f, 1.f);
  // Compared with the target and not with the shown value, so setting the same target again during
  // a run neither restarts nor counts.
  if (value == _targetValue) return;
  if (IsRunning()) {
    // The killed tween raises no completion. Its value stays in _running and is completed together
    // with the new one.
    _tween.Kill();
    Show(_targetValue);
  }
  _targetValue = value;
  ++_running;
  const auto show = [this, from = _value](float part) { Show(std::lerp(from, _targetValue, part)); };
  _tween = engine::Tween::Run(*this, tweenDurationMilliseconds / 1000., show).OnEnd([this] { Complete(); });
}

// --- Follower

void AnimatedProgressFollower::OnCreate() {
  _connections += progress->onProgressUpdate.Connect([this](float) {
    Owner().SetActive(progress->IsRunning());
    UpdatePosition();
  });
  _connections += progress->onProgressComplete.Connect([this] { Owner().SetActive(false); });
  UpdatePosition();
  // The connections work on while the object is inactive, which lets the next run switch it on
  // again.
  Owner().SetActive(false);
}

void AnimatedProgressFollower::UpdatePosition() {
  if (!progress->progressBar) return;
  const engine::Rect filled = progress->progressBar->FillBounds();
  // The right end of the filled part, at half its height.
  Owner().transform.SetWorldPosition(engine::Vector2{filled.max.x, filled.Center().y});
}

}  // namespace ui
