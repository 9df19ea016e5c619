#pragma once

#include "engine/SceneObject.h"

namespace ui {

// Moves its object sideways by a part of its camera's way: what is far away passes more slowly.
class ParalaxEffect : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> cameraTransf;
  float paralaxSpeed = 0.5f;  // 1 goes with the camera

  engine::Vector3 CalculatePosition(float cameraX) const;
  void OnStart() override;
  void OnLateUpdate() override;
  DESCRIBE(ParalaxEffect, (Component), cameraTransf, paralaxSpeed)

 private:
  float CameraPosition() const { return cameraTransf->transform.WorldPosition().x; }

  float _cameraStartPosition = 0;
  engine::Vector3 _startPosition;
};

}  // namespace ui
