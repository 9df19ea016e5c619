/*
 * Translates between a camera's pixels and the world, and looks up the cameras that have joined a
 * world's Stage. ToScreen, ToWorld and View all scale by PixelSize, so they agree with each other,
 * whereas NativeView depends on height alone.
 */
#include "Camera.h"

#include <ranges>

#include "Stage.h"
#include "engine/World.h"

namespace engine {

REGISTER(Camera)

void Camera::OnCreate() {
  // Names replace the mask instead of adding to it, since its default has every bit set already.
  if (!_layers.empty()) layers = 0;
  for (const auto& name : _layers) layers |= uint64_t(1) << GetWorld().Layer(name);
  _layers.clear();  // a copy takes over what the camera shows by then
}

void Camera::OnEnable() { Stage::Of(GetWorld()).Join(*this); }

void Camera::OnDisable() { Stage::Of(GetWorld()).Leave(*this); }

std::vector<Ref<Camera>> Camera::All(World& world) {
  std::vector<Ref<Camera>> all;
  for (Camera* camera : Stage::Of(world).Cameras())
    if (!camera->IsDestroyed()) all.push_back(camera);
  return all;
}

Ref<Camera> Camera::Showing(World& world, int layer) {
  for (Camera* camera : std::views::reverse(Stage::Of(world).Cameras()))
    if (camera->Shows(layer) && !camera->IsDestroyed()) return camera;
  return nullptr;
}

// World units per pixel: a height of 10 over the full viewport of a screen 1000 pixels high gives
// 0.01. The viewport must have some height.
float Camera::PixelSize() const { return height / (GetWorld().screen.y * viewport.Size().y); }

Vector2 Camera::ToScreen(const Vector3& point) const {
  const Vector2 away = point.Flat() - Owner().transform.WorldPosition().Flat();
  return viewport.Center() * GetWorld().screen + away / PixelSize();
}

Vector3 Camera::ToWorld(Vector2 pixel, float z) const {
  const Vector2 away = (pixel - viewport.Center() * GetWorld().screen) * PixelSize();
  return Vector3(Owner().transform.WorldPosition().Flat() + away, z);
}

Rect Camera::NativeView() const {
  return Rect::Around(Owner().transform.WorldPosition().Flat(), {height * 16 / 9, height});
}

Rect Camera::View() const {
  return Rect::Around(Owner().transform.WorldPosition().Flat(),
                      viewport.Size() * GetWorld().screen * PixelSize());
}

}  // namespace engine
