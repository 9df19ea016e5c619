#pragma once

#include "engine/picture/Camera.h"

namespace ui {

// Lets the camera on its object see more from top to bottom where the screen is so narrow that something at
// the sides would be lost.
class LeastWidth : public engine::Component {
 public:
  float width = 17.8f;      // that is always seen, in world units
  float uprightHeight = 0;  // that is always seen while the screen is higher than wide
  void OnEnable() override;
  void OnUpdate() override;
  DESCRIBE(LeastWidth, (Component), width, uprightHeight)

 private:
  float _height = 0;  // the camera's own
};

}  // namespace ui
