/*
 * Switches objects when it is enabled and puts the remembered states back when it is disabled.
 * OnCreate turns both lists into one list of states, which the other methods work on, so later
 * changes to the lists have no effect.
 */
#include "GameObjectActiveStateController.h"

namespace framework {

REGISTER(GameObjectActiveStateController)

void GameObjectActiveStateController::OnCreate() {
  for (const auto& object : objectsToEnable) _objectStates.emplace_back(object, true);
  for (const auto& object : objectsToDisable) _objectStates.emplace_back(object, false);
}
void GameObjectActiveStateController::RememberStates() {
  _stateRemembered = true;
  for (auto& state : _objectStates) state.RememberState();
}
void GameObjectActiveStateController::OnEnable() {
  // This must come before the switch, or the switched states would be remembered.
  if (options == RememberStateOptions::RememberStateBeforeSwitch) RememberStates();
  for (auto& state : _objectStates) state.SetToDesiredState();
}
void GameObjectActiveStateController::OnStart() {
  if (options == RememberStateOptions::RememberStateOnStart) RememberStates();
}
void GameObjectActiveStateController::OnDisable() {
  // Nothing is remembered yet if it is disabled before OnStart ran.
  if (!_stateRemembered) return;
  for (auto& state : _objectStates) state.RestoreState();
}

}  // namespace framework
