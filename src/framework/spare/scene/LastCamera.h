#pragma once

#include "engine/Event.h"
#include "engine/picture/Camera.h"

namespace framework {

// Keeps the camera beside it in front of all others, also of those that come with another scene.
class LastCamera : public engine::Component {
 public:
  void OnCreate() override;
  DESCRIBE(LastCamera, (Component))

 private:
  void UpdateDepth();

  engine::Ref<engine::Camera> _camera;
  engine::Connection _levelLoaded;
};

}  // namespace framework
