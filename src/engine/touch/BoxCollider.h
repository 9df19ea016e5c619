/*
 * A rectangular touch area, given by center and size or taken from the object's picture, which is
 * asked each time and so may change.
 */
#pragma once

#include "Collider.h"
#include "engine/SceneObject.h"
#include "engine/picture/Drawable.h"

namespace engine {

class BoxCollider : public Collider {
 public:
  Vector2 center;
  Vector2 size{1, 1};  // 0, 0 is that of the picture on its object
  DESCRIBE(BoxCollider, (Collider), center, size)

 private:
  bool Covers(Vector2 point) const override { return Outline().Contains(point); }
  Rect Outline() const override {
    // Without a picture, a zero size leaves a box of no extent at center.
    const auto picture = size == Vector2() ? Owner().Get<Drawable>() : Ref<Drawable>();
    return picture ? picture->LocalBounds() : Rect::Around(center, size);
  }
};

}  // namespace engine
