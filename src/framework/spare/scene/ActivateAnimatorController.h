#pragma once

#include <string>

#include "engine/motion/Animator.h"

namespace framework {

// Tells an animator whether its own object is shown. Triggers and values that the animator doesn't know are
// left out; "0" is no name.
class ActivateAnimatorController : public engine::Component {
 public:
  void AnimatorReactve();  // tells it anew

  engine::Ref<engine::Animator> animator;
  std::string enableTrigger = "onEnable";
  std::string disableTrigger = "onDisable";
  std::string initTrigger = "init";  // set by AnimatorReactve alone
  std::string setStateBool = "isEnabled";
  std::string setStateInt = "state";
  int enabledInt = 1;
  int disabledInt = 2;
  bool useEnableInt = true;
  bool useDisableInt = true;
  void OnEnable() override;  // the first time there is nothing to tell
  void OnDisable() override;
  DESCRIBE(ActivateAnimatorController, (Component), animator, enableTrigger, disableTrigger, initTrigger,
           setStateBool, setStateInt, enabledInt, disabledInt, useEnableInt, useDisableInt, AnimatorReactve)

 private:
  bool Knows(const std::string& parameter) const;
  void Set(const std::string& trigger);
  void Reset(const std::string& trigger);
  void TellState(bool state);

  bool _state = true;
};

// Lets it tell its animator anew a frame after its own object is shown.
class ActivateAnimatorControllerReactve : public engine::Component {
 public:
  engine::Ref<ActivateAnimatorController> activateAnimatorController;
  void OnEnable() override;
  DESCRIBE(ActivateAnimatorControllerReactve, (Component), activateAnimatorController)

 private:
  engine::Task<> ReactivateLater();
};

}  // namespace framework
