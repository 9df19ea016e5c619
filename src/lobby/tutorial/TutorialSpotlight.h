#pragma once

#include "engine/SceneObject.h"
#include "engine/picture/DarkCover.h"
#include "engine/touch/Collider.h"

namespace lobby {

// Darkens the screen but for what a step is about, and lets nothing else be touched. A DarkCover and a
// TouchItem stand on the same object. What it lights may be shown by another camera.
class TutorialSpotlight : public engine::Collider {
 public:
  struct Target {
    engine::Ref<engine::SceneObject> object;
    float radius = 1;       // in its own units; 0 lights what can be touched of it
    bool letsTouch = true;  // else it is only to be looked at
    DESCRIBE(Target, (), object, radius)
  };
  std::vector<Target> targets;
  void OnLateUpdate() override;  // targets may move
  DESCRIBE(TutorialSpotlight, (Collider), targets)

  // Where an object can be touched, as an area of the world of a second one, which may have another camera.
  // Of a large one that may be a part alone: its child with the tag "tutorial.lit" and a collider.
  static engine::Rect AreaOf(const engine::SceneObject& touched, const engine::SceneObject& beside);
  // The radius of that area's corners.
  static float CornerOf(const engine::SceneObject& touched, const engine::Rect& area);

 private:
  engine::DarkCover::Hole HoleFor(const Target& target) const;
  bool Covers(engine::Vector2 point) const override;
  engine::Rect Outline() const override;
};

}  // namespace lobby
