/*
 * Places its object in each late update by the camera's way since the start, not since the last
 * frame, so rounding errors don't add up.
 */
#include "ParalaxEffect.h"

namespace ui {

REGISTER(ParalaxEffect)

void ParalaxEffect::OnStart() {
  _cameraStartPosition = CameraPosition();
  _startPosition = Owner().transform.WorldPosition();
}

engine::Vector3 ParalaxEffect::CalculatePosition(float cameraX) const {
  // At a speed of 0.5, a camera that has gone 4 to the right moves the object by 2.
  return _startPosition + engine::Vector3((cameraX - _cameraStartPosition) * paralaxSpeed, 0);
}

void ParalaxEffect::OnLateUpdate() {
  Owner().transform.SetWorldPosition(CalculatePosition(CameraPosition()));
}

}  // namespace ui
