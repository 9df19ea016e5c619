#pragma once

#include "engine/touch/CameraAnchor.h"

namespace ui {

// A cross above all that a window shows, for who would wait too long or can't go on. It closes the window
// whatever that is doing. It covers the window's own cross where that can't be tapped, or else stands in the
// screen's corner.
class WayOut : public engine::CameraAnchor {
 public:
  void Leave();

  engine::Ref<engine::SceneObject> cross;
  void OnEnable() override { OnLateUpdate(); }
  void OnLateUpdate() override;
  DESCRIBE(WayOut, (CameraAnchor), cross, Leave)

 private:
  bool CanBeTapped(const engine::SceneObject& own) const;
};

}  // namespace ui
