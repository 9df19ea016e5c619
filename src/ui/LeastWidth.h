#pragma once

#include "engine/picture/Camera.h"

namespace ui {

// Lets the camera on its object see more where something at the edges of a screen of this shape would be
// lost.
class LeastWidth : public engine::Component {
 public:
  float width = 17.8f;      // that is always seen, in world units
  float uprightHeight = 0;  // the same from top to bottom, on an upright screen
  void OnEnable() override;
  void OnUpdate() override;
  DESCRIBE(LeastWidth, (Component), width, uprightHeight)

 private:
  float _height = 0;  // the camera's own
};

}  // namespace ui
