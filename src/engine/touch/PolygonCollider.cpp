#include "PolygonCollider.h"

#include "engine/SceneObject.h"

namespace engine {

REGISTER(PolygonCollider)

// A point lies within when a ray to its right crosses the outline an odd number of times.
bool PolygonCollider::Covers(Vector2 point) const {
  bool isInside = false;
  for (size_t i = 0; i < points.size(); ++i) {
    const Vector2 a = points[i], b = points[(i + 1) % points.size()];
    if (a.y > point.y == b.y > point.y) continue;
    if (point.x < a.x + (point.y - a.y) / (b.y - a.y) * (b.x - a.x)) isInside = !isInside;
  }
  return isInside;
}

Rect PolygonCollider::Outline() const {
  Rect outline;
  for (const Vector2 point : points) outline.Add(point);
  return outline;
}

}  // namespace engine
