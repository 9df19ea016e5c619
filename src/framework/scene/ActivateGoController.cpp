/*
 * Sets the active state of scene objects, either through a component that follows its own object
 * or through a keeper that remembers, changes and restores the state of one object. Both pass over
 * references that have become empty.
 */
#include "ActivateGoController.h"

#include "framework/values/Errors.h"

namespace framework {

REGISTER(ActivateGoController)

// Objects may have gone with another scene.
static void SetActive(const std::vector<engine::Ref<engine::SceneObject>>& objects, bool active) {
  for (const auto& object : objects)
    if (object) object->SetActive(active);
}
void ActivateGoController::OnEnable() {
  // Disabling comes last, so an object in both lists ends up off; OnDisable leaves such an object
  // on.
  SetActive(objectsToEnable, true);
  SetActive(objectsToDisable, false);
}
void ActivateGoController::OnDisable() {
  if (!revertOnDisable) return;
  SetActive(objectsToEnable, false);
  SetActive(objectsToDisable, true);
}

GameObjectActiveState::GameObjectActiveState(engine::Ref<engine::SceneObject> obj, bool desiredState)
    : _object(std::move(obj)), _desiredState(desiredState) {
  if (!_object) throw ArgumentNullError("obj");
}
void GameObjectActiveState::RememberState() {
  if (_object) _previous = _object->IsActive();
}
void GameObjectActiveState::RestoreState() {
  if (!_object) return;
  if (!_previous) throw InvalidOperationError("Previous state unknown. Call RememberState first.");
  _object->SetActive(*_previous);
}
void GameObjectActiveState::SetToDesiredState() {
  if (_object) _object->SetActive(_desiredState);
}

}  // namespace framework
