/*
 * Moves an object along four points, the inner two drawn at random, so that flights differ from
 * one another.
 */
#include "SplineAnimation.h"

#include "engine/World.h"

namespace ui {

engine::Tween SplineAnimation::Animate(SceneObject& object, Vector2 from, Vector2 to, double duration,
                                       bool horizontalDeviation, bool verticalDeviation, Tween::Space space,
                                       std::function<void()> onComplete) {
  engine::Random& random = object.GetWorld().random;
  Vector2 first, second;
  // The ranges don't overlap, so near stays below far. From 0 to 10 with 0.3 and 0.7, an axis runs
  // 0, 3, 7, 10; if it deviates, 0, 7, 3, 10, which swings forth and back.
  const auto bend = [&](float Vector2::*axis, bool deviates) {
    const float near = random.Range(0.2f, 0.45f), far = random.Range(0.6f, 0.75f);
    first.*axis = std::lerp(from.*axis, to.*axis, deviates ? far : near);
    second.*axis = std::lerp(from.*axis, to.*axis, deviates ? near : far);
  };
  bend(&Vector2::x, horizontalDeviation);
  bend(&Vector2::y, verticalDeviation);
  return Tween::MoveAlong(object, {from, first, second, to}, duration, space).OnEnd(std::move(onComplete));
}

}  // namespace ui
