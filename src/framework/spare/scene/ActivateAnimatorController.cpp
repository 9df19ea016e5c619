/*
 * Passes the enabling and disabling of a scene object on to its animator as triggers, a bool and
 * an integer, as far as the animator has these parameters. The second component replays the
 * present state one frame after it is enabled, using the init trigger in place of the enable or
 * disable one.
 */
#include "ActivateAnimatorController.h"

#include "engine/SceneObject.h"
#include "framework/texts/StringUtils.h"

namespace framework {

REGISTER(ActivateAnimatorController)
REGISTER(ActivateAnimatorControllerReactve)

bool ActivateAnimatorController::Knows(const std::string& parameter) const {
  return !StringUtils::IsEmptyOrZero(parameter) && animator->HasParameter(parameter);
}
void ActivateAnimatorController::Set(const std::string& trigger) {
  if (Knows(trigger)) animator->SetTrigger(trigger);
}
void ActivateAnimatorController::Reset(const std::string& trigger) {
  if (Knows(trigger)) animator->ResetTrigger(trigger);
}
void ActivateAnimatorController::TellState(bool state) {
  _state = state;
  if (Knows(setStateBool)) animator->SetBool(setStateBool, state);
  if ((state ? useEnableInt : useDisableInt) && Knows(setStateInt))
    animator->SetInteger(setStateInt, state ? enabledInt : disabledInt);
}

void ActivateAnimatorController::OnEnable() {
  // With the state already told, for instance by AnimatorReactve(), the enable trigger is not set
  // again.
  if (!animator || _state) return;
  Reset(disableTrigger);
  Set(enableTrigger);
  TellState(true);
  Reset(initTrigger);
}
void ActivateAnimatorController::OnDisable() {
  if (!animator) return;
  // Clears the opposite trigger first, so that one still pending does not compete with the new
  // one.
  Reset(enableTrigger);
  Set(disableTrigger);
  TellState(false);
  Reset(initTrigger);
}
void ActivateAnimatorController::AnimatorReactve() {
  if (!animator) return;
  Reset(enableTrigger);
  Reset(disableTrigger);
  TellState(Owner().IsActiveInHierarchy());
  Set(initTrigger);
}

void ActivateAnimatorControllerReactve::OnEnable() {
  if (activateAnimatorController) Run(ReactivateLater());
}
engine::Task<> ActivateAnimatorControllerReactve::ReactivateLater() {
  co_await engine::NextFrame();
  // The controller may have gone during the awaited frame, so it is checked again.
  if (activateAnimatorController) activateAnimatorController->AnimatorReactve();
}

}  // namespace framework
