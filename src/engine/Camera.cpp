/*
 * Finds the enabled cameras of a world in order of depth and converts between screen pixels and
 * world units. Conversions measure from the camera's position, which lies at the centre of its
 * viewport.
 */
#include "Camera.h"

#include <algorithm>

#include "World.h"

namespace engine {

REGISTER(Camera)

std::vector<Ref<Camera>> Camera::All(World& world) {
  auto cameras = world.Root().FindAll<Camera>();
  std::erase_if(cameras, [](const auto& camera) { return !camera->IsEnabled(); });
  std::ranges::stable_sort(cameras, {}, [](const auto& camera) { return camera->depth; });
  return cameras;
}

// The greatest depth wins, the last found among equals; empty if none shows the layer.
Ref<Camera> Camera::Showing(World& world, int layer) {
  Ref<Camera> last;
  for (const auto& camera : All(world))
    if (camera->Shows(layer)) last = camera;
  return last;
}

// With height 10, a screen 1000 high and a viewport half as high: 10 / 500 = 0.02 units.
float Camera::PixelSize() const { return height / (GetWorld().screen.y * viewport.Size().y); }

Vector2 Camera::ToScreen(const Vector3& point) const {
  const Vector2 away = point.Flat() - Owner().transform.WorldPosition().Flat();
  return viewport.Center() * GetWorld().screen + away / PixelSize();
}

Vector3 Camera::ToWorld(Vector2 pixel, float z) const {
  const Vector2 away = (pixel - viewport.Center() * GetWorld().screen) * PixelSize();
  return Vector3(Owner().transform.WorldPosition().Flat() + away, z);
}

Rect Camera::View() const {
  return Rect::Around(Owner().transform.WorldPosition().Flat(),
                      viewport.Size() * GetWorld().screen * PixelSize());
}

}  // namespace engine
