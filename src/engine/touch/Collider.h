#pragma once

#include "engine/Component.h"
#include "engine/Geometry.h"

namespace engine {

// The area in which an object is touched, at the object's place and depth. A collider also shields what lies
// behind. While it is disabled, touches pass through.
class Collider : public Component {
 public:
  bool Contains(Vector2 point) const;  // of the world, as seen from the front
  Rect Bounds() const;                 // in the world

  void OnEnable() override;
  void OnDisable() override;
  DESCRIBE(Collider, (Component))

 private:
  // In the object's own space.
  virtual bool Covers(Vector2 point) const = 0;
  virtual Rect Outline() const = 0;
};

}  // namespace engine
