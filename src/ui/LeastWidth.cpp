#include "LeastWidth.h"

#include <algorithm>

#include "engine/World.h"

namespace ui {

REGISTER(LeastWidth)

void LeastWidth::OnEnable() {
  if (_height == 0) _height = Owner().Get<engine::Camera>()->height;
  OnUpdate();
}

void LeastWidth::OnUpdate() {
  const auto screen = GetWorld().screen;
  Owner().Get<engine::Camera>()->height = std::max(_height, width * screen.y / screen.x);
}

}  // namespace ui
