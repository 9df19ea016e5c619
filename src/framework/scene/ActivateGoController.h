#pragma once

#include <optional>
#include <vector>

#include "engine/SceneObject.h"

namespace framework {

// Switches objects on and others off whenever its own one is shown, and the other way round when it hides.
class ActivateGoController : public engine::Component {
 public:
  std::vector<engine::Ref<engine::SceneObject>> objectsToEnable;
  std::vector<engine::Ref<engine::SceneObject>> objectsToDisable;
  bool revertOnDisable = true;
  void OnEnable() override;
  void OnDisable() override;
  DESCRIBE(ActivateGoController, (Component), objectsToEnable, objectsToDisable, revertOnDisable)
};

// A state that can be changed and brought back.
class EntityState {
 public:
  virtual ~EntityState() = default;
  virtual void RememberState() = 0;
  virtual void RestoreState() = 0;
  virtual void SetToDesiredState() = 0;
};

// Whether an object is switched on. An object that went with its scene is left out.
class GameObjectActiveState : public EntityState {
 public:
  GameObjectActiveState(engine::Ref<engine::SceneObject> obj, bool desiredState);
  void RememberState() override;
  void RestoreState() override;
  void SetToDesiredState() override;

 private:
  engine::Ref<engine::SceneObject> _object;
  bool _desiredState;
  std::optional<bool> _previous;
};

}  // namespace framework
