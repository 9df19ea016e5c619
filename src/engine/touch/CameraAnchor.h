#pragma once

#include "engine/picture/Camera.h"

namespace engine {

// Keeps its object at one point of what a camera sees, whatever the shape of the screen.
class CameraAnchor : public Component {
 public:
  void Refresh();

  Ref<Camera> camera;         // the one that shows its object's layer, unless set
  Vector2 point{0.5f, 0.5f};  // of the view: 0, 0 is its lower left corner and 1, 1 the upper right one
  Vector2 offset;             // from there, in world units

  void OnEnable() override { Refresh(); }
  void OnLateUpdate() override { Refresh(); }
  DESCRIBE(CameraAnchor, (Component), camera, point, offset, Refresh)

 private:
  Ref<Camera> _found;
};

}  // namespace engine
