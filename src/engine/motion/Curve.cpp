/*
 * Evaluates a curve of keys, which must be in order of time, as a straight line or a cubic between
 * the two keys around a time.
 */
#include "Curve.h"

#include <algorithm>
#include <cmath>

namespace engine {

Curve Curve::Linear(float startTime, float startValue, float endTime, float endValue) {
  return {{startTime, startValue}, {endTime, endValue}};
}

// Slopes of 0 are still slopes, so Evaluate takes the cubic: from 0 to 1, a quarter of the time
// gives 0.15625.
Curve Curve::EaseInOut(float startTime, float startValue, float endTime, float endValue) {
  return {{startTime, startValue, 0, 0}, {endTime, endValue, 0, 0}};
}

float Curve::Evaluate(float time) const {
  if (empty()) return 0;
  // The first key later than the time. Of two keys at the same time the second one counts from
  // then on, and seconds below is never 0.
  const auto next = std::ranges::upper_bound(*this, time, {}, &CurveKey::time);
  if (next == begin()) return front().value;
  if (next == end()) return back().value;
  const CurveKey& from = *(next - 1);
  const CurveKey& to = *next;
  const float seconds = to.time - from.time, part = (time - from.time) / seconds;
  if (!from.slopeOut && !to.slopeIn) return std::lerp(from.value, to.value, part);

  const float straight = (to.value - from.value) / seconds;
  // Slopes are per second, but the cubic runs over a part from 0 to 1, hence the factor. A side
  // without a slope takes that of the straight line.
  const float leave = from.slopeOut.value_or(straight) * seconds,
              arrive = to.slopeIn.value_or(straight) * seconds;
  const float square = part * part, cube = square * part;
  return (2 * cube - 3 * square + 1) * from.value + (cube - 2 * square + part) * leave +
         (3 * square - 2 * cube) * to.value + (cube - square) * arrive;
}

}  // namespace engine
