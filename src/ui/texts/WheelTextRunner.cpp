/*
 * Rolls a number's drums to its digits. The runner counts with one tween and hands each whole
 * value to the view, which turns every reel with a short tween of its own.
 */
#include "WheelTextRunner.h"

#include <cmath>

#include "TextRunnerExtension.h"

namespace ui {

REGISTER(WheelTextRunner)
REGISTER(WheelTextRunnerView)

using engine::Tween;

void WheelTextRunnerView::ShowValue(int value) {
  // Goes from the last digit to the left: 120 on three reels gives 0, 2, 1. Digits beyond the
  // reels aren't shown.
  for (auto reel = reels.rbegin(); reel != reels.rend(); ++reel, value /= 10) {
    engine::Transform& drum = (*reel)->transform;
    // Takes the shorter way round: from 324 degrees to 0 it is 36 forward, not 324 back.
    const float from = drum.Rotation().x, way = std::remainder(float(value % 10 * 36) - from, 360.f);
    Tween::KillAll(**reel);
    Tween::Run(**reel, rotateDuration, [&drum, from, way](float part) {
      drum.SetRotation({from + way * part, 0, 0});
    }).SetEase(interpolation);
  }
}

void WheelTextRunner::Animate(int from, int to, std::function<void()> callback, float seconds) {
  _counting.Kill();
  if (!IsActiveAndEnabled()) return SetValue(to);
  const auto show = [=, this](float part) { SetValue(int(TextRunnerExtension::Lerp(from, to, part))); };
  _counting = Tween::Run(*this, seconds, show).SetEase(interpolation).OnEnd(std::move(callback));
}

}  // namespace ui
