/*
 * Writes the world position of the owner on each late update, blended from where the other objects
 * are at that moment. The value isn't clamped, so 1.5 lies beyond the end.
 */
#include "AnimTweenPos.h"

namespace framework {

REGISTER(AnimTweenPos)
REGISTER(AnimTweenPosBezier)

static engine::Vector3 Between(const engine::Vector3& from, const engine::Vector3& to, float value) {
  return from * (1 - value) + to * value;
}

void AnimTweenPos::OnLateUpdate() {
  Owner().transform.SetWorldPosition(
      Between(from->transform.WorldPosition(), to->transform.WorldPosition(), value));
}

// Each round puts a point between each two neighbours, until one is left.
void AnimTweenPosBezier::OnLateUpdate() {
  // Without this, size() - 1 below would wrap round to a huge count.
  if (points.empty()) return;
  _positions.clear();
  for (const auto& point : points) _positions.push_back(point->transform.WorldPosition());
  for (size_t count = _positions.size() - 1; count > 0; --count)
    for (size_t i = 0; i < count; ++i) _positions[i] = Between(_positions[i], _positions[i + 1], value);
  Owner().transform.SetWorldPosition(_positions.front());
}

}  // namespace framework
