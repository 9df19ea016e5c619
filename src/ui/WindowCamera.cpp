/*
 * Takes the window layers from all cameras for its own, again after each scene that loads, and
 * fits its height to the screen on every update.
 */
#include "WindowCamera.h"

#include <algorithm>

#include "engine/World.h"

namespace ui {

REGISTER(WindowCamera)

void WindowCamera::OnCreate() {
  _newScenes = GetWorld().scenes.SceneLoaded.Connect([this](engine::SceneObject&, bool) { ClaimLayers(); });
  ClaimLayers();
  OnUpdate();
}

void WindowCamera::ClaimLayers() {
  uint64_t own = 0;
  for (const auto& name : layers) own |= uint64_t(1) << GetWorld().Layer(name);
  // This camera may be among them, so it gets its layers only afterwards.
  for (const auto& camera : engine::Camera::All(GetWorld())) camera->layers &= ~own;
  Owner().Get<engine::Camera>()->layers = own;
}

void WindowCamera::OnUpdate() {
  const auto screen = GetWorld().screen;
  const bool isUpright = screen.y > screen.x;
  const float width = isUpright ? shortSide : longSide, height = isUpright ? longSide : shortSide;
  // At 4 to 3, a width of 16.4 needs a height of 12.3, more than 10; at 2 to 1 it needs 8.2, and
  // 10 stays.
  Owner().Get<engine::Camera>()->height = std::max(height, width * screen.y / screen.x);
}

}  // namespace ui
