#pragma once

#include <functional>

#include "Shape.h"

namespace engine {

// The letters of a shape in one picture that ends where they do. Fonts belong to the main thread.
std::shared_ptr<Texture> DrawText(World& world, const Shape& shape, float pixelsPerUnit);

// A shape as functions of a point around its centre, before it is turned. Edges, glows, shadows and slopes
// all follow from the distance.
struct ShapeField {
  // Text comes drawn.
  ShapeField(const Shape& shape, std::shared_ptr<const Texture> text, float pixelsPerUnit);

  std::function<float(Vector2 point)> distance;  // to the edge, less than 0 inside
  std::function<Color(Vector2 point)> paint;     // of emoji; others have none of their own
};

}  // namespace engine
