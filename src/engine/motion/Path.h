#pragma once

#include <span>

#include "engine/Geometry.h"

namespace engine {

// A point on the smooth way through all of these (a Catmull-Rom curve): 0 is the first of them, 1 the last.
// Before and after, the way goes on as it began. A way that ends at its first point has no corner there.
Vector2 PointOnPath(std::span<const Vector2> points, float part);
Vector3 PointOnPath(std::span<const Vector3> points, float part);

}  // namespace engine
