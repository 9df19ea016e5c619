/*
 * Finds touches by their distance from center in the object's own space, the rim included; its
 * outline is the square around the circle.
 */
#pragma once

#include "Collider.h"

namespace engine {

class CircleCollider : public Collider {
 public:
  Vector2 center;
  float radius = 0.5f;
  DESCRIBE(CircleCollider, (Collider), center, radius)

 private:
  bool Covers(Vector2 point) const override { return (point - center).Length() <= radius; }
  Rect Outline() const override { return Rect::Around(center, {2 * radius, 2 * radius}); }
};

}  // namespace engine
