#pragma once

#include "engine/Component.h"
#include "engine/Geometry.h"

namespace engine {

// A window in the picture: of all that lies on its object and below, only what is inside it is seen and
// touched. Reels and lists move behind one. It stays upright when its object turns.
class ClipArea : public Component {
 public:
  Rect Bounds() const;  // in the world

  Vector2 size{1, 1};
  Vector2 center;

  void OnEnable() override;
  void OnDisable() override;
  DESCRIBE(ClipArea, (Component), size, center)
};

}  // namespace engine
