#pragma once

#include <optional>

#include "engine/Task.h"
#include "engine/World.h"
#include "engine/picture/Camera.h"
#include "engine/touch/Collider.h"
#include "engine/touch/TouchItem.h"
#include "engine/touch/Touches.h"

// How the programs that play by themselves touch the screen.
namespace play {

using namespace engine;

inline std::optional<Vector2> MiddleOf(const TouchItem& button) {
  const auto area = button.Owner().Get<Collider>();
  const auto camera = Camera::Showing(World::Current(), button.Owner().layer);
  if (!area || !camera) return {};
  return camera->ToScreen(Vector3(area->Bounds().Center()));
}

// None where something else lies over the button's middle.
inline std::optional<Vector2> WhereToTouch(const TouchItem& button) {
  const auto middle = MiddleOf(button);
  return middle && Touches::WhatIsAt(*middle) == &button.Owner() ? middle : std::nullopt;
}

inline Task<> TouchAt(Vector2 pixel) {
  constexpr int finger = 1;
  World::Current().Post([=] { Touches::Press(finger, pixel); });
  co_await NextFrame();
  World::Current().Post([] { Touches::Release(finger); });
  co_await NextFrame();
}

}  // namespace play
