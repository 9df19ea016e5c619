/*
 * Runs tutorial steps that switch scene objects on and off, and picks the one to run from a list.
 * OnStart, or a start that comes before it, remembers how the objects were, and a stop puts that
 * back. The controller hands start and stop on to a single step.
 */
#include "TutorialSteps.h"

#include <algorithm>

#include "app/player/User.h"

namespace lobby {

using framework::GameObjectActiveState;

REGISTER(TutorialController)

void TutorialElementBasedOnObjects::InitIfNeeded() {
  // A second start before a stop must not remember the changed objects as the state to return to.
  if (!_objectStates.empty()) return;
  for (const auto& object : objectsToEnable) _objectStates.emplace_back(object, true);
  for (const auto& object : objectsToDisable) _objectStates.emplace_back(object, false);
  for (GameObjectActiveState& state : _objectStates) state.RememberState();
}
void TutorialElementBasedOnObjects::StartTutorial() {
  TutorialElement::StartTutorial();
  InitIfNeeded();
  for (GameObjectActiveState& state : _objectStates) state.SetToDesiredState();
}
void TutorialElementBasedOnObjects::StopTutorial() {
  TutorialElement::StopTutorial();
  for (GameObjectActiveState& state : _objectStates) state.RestoreState();
}

// With no elements this is true, while CanStartTutorial and InProgress are false.
bool TutorialController::IsReady() const {
  return std::ranges::all_of(elements, [](const auto& element) { return element->IsReady(); });
}
bool TutorialController::CanStartTutorial() const {
  return app::User::IsInintialized() &&
         std::ranges::any_of(elements, [](const auto& element) { return element->CanStartTutorial(); });
}
bool TutorialController::InProgress() const {
  return std::ranges::any_of(elements, [](const auto& element) { return element->InProgress(); });
}
void TutorialController::StartTutorial() {
  const auto first =
      std::ranges::find_if(elements, [](const auto& element) { return element->CanStartTutorial(); });
  if (first == elements.end()) return;
  _current = *first;
  _current->StartTutorial();
}
void TutorialController::StopTutorial() {
  // Emptied before the call, so a second stop finds nothing to do.
  if (const auto stopped = std::exchange(_current, nullptr)) stopped->StopTutorial();
}

}  // namespace lobby
