/*
 * Turns whatever its driver offers until a stop is asked for, then blends it from where it was to
 * the driver's target. The driver is told of the start, the landing, each landing frame and the
 * end, in that order, before the action completes.
 */
#include "SpinRotateAnimation.h"

#include "engine/World.h"

namespace slot_machine {

using engine::NextFrame;
using engine::Task;
using engine::Vector3;

float SpinRotateAnimation::FrameSeconds() const { return float(ContainingObject().GetWorld().Now().smooth); }

Task<> SpinRotateAnimation::Process() {
  _driver->OnAnimStart();
  for (float time = 0; !_stopRequested; time += FrameSeconds()) {
    _driver->Visual().velocity =
        Vector3(_data.direction * (_data.beginVelocity.Evaluate(time) * _driver->SpeedCoef()));
    co_await NextFrame();
  }
  co_await Land();
  _driver->OnAnimEnd();
  CompleteAction();
}

Task<> SpinRotateAnimation::Land() {
  IReelWindowVisual& visual = _driver->Visual();
  visual.loopRotation = ReelWindowVisualLoopTotation::None;
  _driver->OnFinalizeStart();
  const float own = _data.finalInterpolationDurationOverride, last = _data.finalInterpolationCoeff.LastTime();
  const float duration = own > 0 ? own : last;
  // Read after OnFinalizeStart, so that a position changed there counts. One more frame of the old
  // speed is added, so the reel doesn't halt as the landing begins.
  const Vector3 from = visual.position + std::exchange(visual.velocity, {}) * FrameSeconds();
  bool hasSounded = false;
  for (float time = 0; time <= duration;) {
    if (!hasSounded && time >= duration / 2) {
      hasSounded = true;
      _driver->PlayStopSound();
    }
    // A curve of 0.5 s landed in 1 s is read at 0.25 when 0.5 s have passed.
    const float left = _data.finalInterpolationCoeff.Evaluate(time * last / duration);
    visual.position = Mix(_driver->TargetPosition(), from, left);
    // Advanced before the driver is told, so the last time it hears may lie past the duration.
    time += FrameSeconds();
    _driver->OnFinalizeUpdate(duration, time);
    co_await NextFrame();
  }
}

}  // namespace slot_machine
