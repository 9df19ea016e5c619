/*
 * Measures what is shown, for a single drawable or a whole tree, and tests it against the cameras
 * of the Stage, which a drawable joins while enabled.
 */
#include "Drawable.h"

#include <algorithm>

#include "Camera.h"
#include "Stage.h"
#include "engine/World.h"

namespace engine {

void Drawable::OnEnable() { Stage::Of(GetWorld()).Join(*this); }

void Drawable::OnDisable() { Stage::Of(GetWorld()).Leave(*this); }

Rect Drawable::Bounds() const { return Owner().transform.World().Around(LocalBounds()); }

bool Drawable::IsSeen() const {
  const Rect bounds = Bounds();
  return IsActiveAndEnabled() &&
         std::ranges::any_of(Stage::Of(GetWorld()).Cameras(), [&](const Camera* camera) {
           // Only the layer and the flat view count here; the camera's near and far don't.
           return camera->Shows(Owner().layer) && !camera->View().Overlap(bounds).IsEmpty();
         });
}

Rect Drawable::BoundsOf(const SceneObject& tree) {
  Rect bounds;
  for (const auto& drawable : tree.FindAll<Drawable>())
    if (drawable->IsEnabled()) bounds.Add(drawable->Bounds());
  return bounds;
}

Rect Drawable::BoundsOf(const SceneObject& tree, const SceneObject& space) {
  // Each local rectangle goes straight into the target space, because a detour through upright
  // world bounds would enlarge those of turned objects.
  const Matrix toSpace = space.transform.World().Inverse();
  Rect bounds;
  for (const auto& drawable : tree.FindAll<Drawable>())
    if (drawable->IsEnabled())
      bounds.Add(toSpace.Apply(drawable->Owner().transform.World()).Around(drawable->LocalBounds()));
  return bounds;
}

}  // namespace engine
