#pragma once

#include "engine/SceneObject.h"
#include "engine/picture/DarkCover.h"
#include "engine/touch/Collider.h"

namespace lobby {

// Darkens the screen but for what a step is about, and lets nothing else be touched. A DarkCover and a
// TouchItem stand on the same object.
class TutorialSpotlight : public engine::Collider {
 public:
  struct Target {
    engine::Ref<engine::SceneObject> object;
    float radius = 1;  // in its own units
    DESCRIBE(Target, (), object, radius)
  };
  std::vector<Target> targets;
  void OnLateUpdate() override;  // targets may move
  DESCRIBE(TutorialSpotlight, (Collider), targets)

 private:
  bool Covers(engine::Vector2 point) const override;
  engine::Rect Outline() const override;
};

}  // namespace lobby
