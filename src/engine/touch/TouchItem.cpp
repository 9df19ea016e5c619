/*
 * Holds the press of one item: Press and Release flip one flag and raise an event just when it
 * flips, and FinishClick raises Clicked, then runs the bound calls.
 */
#include "TouchItem.h"

#include <utility>

#include "engine/World.h"
#include "engine/picture/Camera.h"

namespace engine {

REGISTER(TouchItem)

void TouchItem::Click() {
  if (!IsActiveAndEnabled()) return;
  // If a finger already holds the item this changes nothing, and the Release below ends that
  // finger's press.
  Press(_finger, _screenPosition);
  if (Release()) FinishClick();
}

Vector2 TouchItem::PointIn(const SceneObject& space) const {
  if (!_camera) return {};
  return space.transform.ToLocal(_camera->ToWorld(_screenPosition, space.transform.WorldPosition().z)).Flat();
}

void TouchItem::CancelPress() { Release(); }

void TouchItem::Press(int finger, Vector2 pixel) {
  if (std::exchange(_isPressed, true)) return;
  _finger = finger;
  _screenPosition = pixel;
  _pressTime = GetWorld().Now().real;
  _camera = Camera::Showing(GetWorld(), Owner().layer);
  GetWorld().Raise(Pressed);
}

bool TouchItem::Release() {
  if (!std::exchange(_isPressed, false)) return false;
  GetWorld().Raise(Released);
  return true;
}

void TouchItem::FinishClick() {
  // Asked again, since handlers of Released may have switched the item off or destroyed it.
  if (!IsActiveAndEnabled() || IsDestroyed()) return;
  const auto bound = calls;  // subscribers of Clicked may change the calls
  GetWorld().Raise(Clicked);
  for (const auto& call : bound)
    GetWorld().Guard([&] {
      if (!call.object->Call(call.operation, call.argument))
        throw std::invalid_argument(call.object->name + " has no operation " + call.operation);
    });
}

}  // namespace engine
