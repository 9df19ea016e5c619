#pragma once

#include <functional>

#include "engine/motion/Tween.h"

// Moves objects on ways that bend a little differently each time, so that many don't fly in one line.
namespace ui::SplineAnimation {

using engine::SceneObject;
using engine::Tween;
using engine::Vector2;

// Without deviation the way is nearly straight. With one it runs past its middle and back, sideways or
// upwards.
Tween Animate(SceneObject& object, Vector2 from, Vector2 to, double duration, bool horizontalDeviation,
              bool verticalDeviation, Tween::Space space = Tween::Space::World,
              std::function<void()> onComplete = nullptr);

}  // namespace ui::SplineAnimation
