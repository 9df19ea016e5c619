/*
 * Sets the camera's height anew in each update from the shape of the screen and the height the
 * camera had at first.
 */
#include "LeastWidth.h"

#include <algorithm>

#include "engine/World.h"

namespace ui {

REGISTER(LeastWidth)

void LeastWidth::OnEnable() {
  // Noted only once: later the camera has a height that OnUpdate gave it.
  if (_height == 0) _height = Owner().Get<engine::Camera>()->height;
  OnUpdate();
}

void LeastWidth::OnUpdate() {
  const auto screen = GetWorld().screen;
  const float least = screen.y > screen.x ? std::max(_height, uprightHeight) : _height;
  // At 720 by 1280, a width of 17.8 needs a height of 17.8 * 1280 / 720, about 31.6.
  Owner().Get<engine::Camera>()->height = std::max(least, width * screen.y / screen.x);
}

}  // namespace ui
