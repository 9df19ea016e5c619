#pragma once

#include <vector>

#include "Collider.h"

namespace engine {

// Any shape, also a hollow one: its outline closes by itself.
class PolygonCollider : public Collider {
 public:
  std::vector<Vector2> points;
  DESCRIBE(PolygonCollider, (Collider), points)

 private:
  bool Covers(Vector2 point) const override;
  Rect Outline() const override;
};

}  // namespace engine
