#pragma once

#include "framework/scene/ActivateGoController.h"

namespace framework {

// Does what ActivateGoController does, and in the end brings back what was there before.
class GameObjectActiveStateController : public engine::Component {
 public:
  // At the start its objects have been switched already.
  enum class RememberStateOptions { RememberStateOnStart, RememberStateBeforeSwitch };

  std::vector<engine::Ref<engine::SceneObject>> objectsToEnable;
  std::vector<engine::Ref<engine::SceneObject>> objectsToDisable;
  RememberStateOptions options = RememberStateOptions::RememberStateOnStart;
  void OnCreate() override;
  void OnEnable() override;
  void OnStart() override;
  void OnDisable() override;
  DESCRIBE(GameObjectActiveStateController, (Component), objectsToEnable, objectsToDisable, options)

 private:
  void RememberStates();

  bool _stateRemembered = false;
  std::vector<GameObjectActiveState> _objectStates;
};
DESCRIBE_ENUM(GameObjectActiveStateController::RememberStateOptions, RememberStateOnStart,
              RememberStateBeforeSwitch)

}  // namespace framework
