#pragma once

#include "Collider.h"

namespace engine {

class BoxCollider : public Collider {
 public:
  Vector2 center;
  Vector2 size{1, 1};
  DESCRIBE(BoxCollider, (Collider), center, size)

 private:
  bool Covers(Vector2 point) const override { return Outline().Contains(point); }
  Rect Outline() const override { return Rect::Around(center, size); }
};

}  // namespace engine
