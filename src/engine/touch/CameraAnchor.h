#pragma once

#include "engine/picture/Camera.h"

namespace engine {

// Keeps its object at one point of what a camera sees, whatever the shape of the screen.
class CameraAnchor : public Component {
 public:
  void Refresh();

  Ref<Camera> camera;         // unless set, the camera that shows the object's layer
  Vector2 point{0.5f, 0.5f};  // of the view: 0, 0 is its lower left corner and 1, 1 the upper right one
  bool ofNativeView = false;  // of the 16 by 9 in its middle, for which all is drawn
  Vector2 offset;             // from there, in world units...
  Vector2 pixelOffset;        // ...and in pixels of the screen

  void OnEnable() override { Refresh(); }
  void OnLateUpdate() override { Refresh(); }
  DESCRIBE(CameraAnchor, (Component), camera, point, ofNativeView, offset, pixelOffset, Refresh)

 private:
  Ref<Camera> _found;
};

}  // namespace engine
