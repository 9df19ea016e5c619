#pragma once

#include <functional>

#include "Shape.h"

namespace engine {

// A shape as functions of a point around its centre, before it is turned. Edges, glows, shadows and slopes
// all follow from the distance.
struct ShapeField {
  ShapeField(World& world, const Shape& shape, float pixelsPerUnit);

  std::function<float(Vector2 point)> distance;  // to the edge, less than 0 inside
  std::function<Color(Vector2 point)> paint;     // of emoji; others have none of their own
};

}  // namespace engine
