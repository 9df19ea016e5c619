#include "Collider.h"

#include "BoxCollider.h"
#include "CircleCollider.h"
#include "Touches.h"
#include "engine/SceneObject.h"

namespace engine {

REGISTER(BoxCollider)
REGISTER(CircleCollider)

void Collider::OnEnable() { Touches::Join(*this); }

void Collider::OnDisable() { Touches::Leave(*this); }

// Only the picture counts: a card turned half away is narrower, and one seen from the edge can't be hit.
bool Collider::Contains(Vector2 point) const {
  const Matrix& world = Owner().transform.World();
  const Vector2 x = world.x.Flat(), y = world.y.Flat(), away = point - world.origin.Flat();
  const float area = x.x * y.y - x.y * y.x;
  if (area == 0) return false;
  return Covers(Vector2{away.x * y.y - away.y * y.x, x.x * away.y - x.y * away.x} / area);
}

Rect Collider::Bounds() const { return Owner().transform.World().Around(Outline()); }

}  // namespace engine
