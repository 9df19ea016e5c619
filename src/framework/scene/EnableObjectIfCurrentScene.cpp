/*
 * Sets once, at start, whether an object is active, by the name of the scene which that object
 * itself is in.
 */
#include "EnableObjectIfCurrentScene.h"

#include <algorithm>

namespace framework {

REGISTER(EnableObjectIfCurrentSceneContains)
REGISTER(EnableObjectIfCurrentSceneIs)

static std::string SceneNameOf(const engine::SceneObject& object) {
  return object.Scene() ? object.Scene()->name : "";
}

void EnableObjectIfCurrentSceneContains::OnStart() {
  if (!objectToControl) return;
  const std::string scene = SceneNameOf(*objectToControl);
  // An empty list hides the object, and an empty text in the list matches every scene.
  objectToControl->SetActive(
      std::ranges::any_of(currentSceneNames, [&](const std::string& part) { return scene.contains(part); }));
}

void EnableObjectIfCurrentSceneIs::OnStart() {
  if (!objectToControl) return;
  const bool isListed = std::ranges::count(currentSceneNames, SceneNameOf(*objectToControl)) > 0;
  // With the flag off the list holds the exceptions, so an empty one shows the object everywhere.
  objectToControl->SetActive(isListed == currentSceneNameIsOneOff);
}

}  // namespace framework
