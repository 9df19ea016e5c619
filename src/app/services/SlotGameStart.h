#pragma once

#include "engine/SceneObject.h"
#include "engine/picture/Camera.h"

namespace app {

// Stands in the first scene and does what must come before everything else.
class SlotGameStart : public engine::Component {
 public:
  void OnCreate() override;
  void OnStart() override;

  engine::Ref<engine::Camera> mainCamera;
  DESCRIBE(SlotGameStart, (Component), mainCamera)
};

}  // namespace app
