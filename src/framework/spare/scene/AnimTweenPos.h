#pragma once

#include <vector>

#include "engine/SceneObject.h"

namespace framework {

// Places its object between two others, or beyond them. An animation moves the value.
class AnimTweenPos : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> from, to;
  float value = 0;
  void OnLateUpdate() override;
  DESCRIBE(AnimTweenPos, (Component), from, to, value)
};

// The same on a curve that any number of objects draw.
class AnimTweenPosBezier : public engine::Component {
 public:
  std::vector<engine::Ref<engine::SceneObject>> points;
  float value = 0;
  void OnLateUpdate() override;
  DESCRIBE(AnimTweenPosBezier, (Component), points, value)

 private:
  std::vector<engine::Vector3> _positions;
};

}  // namespace framework
