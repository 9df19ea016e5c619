#include "ActivateGoController.h"

#include "framework/values/Errors.h"

namespace framework {

REGISTER(ActivateGoController)
REGISTER(GameObjectActiveStateController)

// Objects may have gone with another scene.
static void SetActive(const std::vector<engine::Ref<engine::SceneObject>>& objects, bool active) {
  for (const auto& object : objects)
    if (object) object->SetActive(active);
}
void ActivateGoController::OnEnable() {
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

void GameObjectActiveStateController::OnCreate() {
  for (const auto& object : objectsToEnable) _objectStates.emplace_back(object, true);
  for (const auto& object : objectsToDisable) _objectStates.emplace_back(object, false);
}
void GameObjectActiveStateController::RememberStates() {
  _stateRemembered = true;
  for (auto& state : _objectStates) state.RememberState();
}
void GameObjectActiveStateController::OnEnable() {
  if (options == RememberStateOptions::RememberStateBeforeSwitch) RememberStates();
  for (auto& state : _objectStates) state.SetToDesiredState();
}
void GameObjectActiveStateController::OnStart() {
  if (options == RememberStateOptions::RememberStateOnStart) RememberStates();
}
void GameObjectActiveStateController::OnDisable() {
  if (!_stateRemembered) return;
  for (auto& state : _objectStates) state.RestoreState();
}

}  // namespace framework
