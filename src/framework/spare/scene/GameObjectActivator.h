#pragma once

#include <vector>

#include "engine/SceneObject.h"

namespace framework {

// Switches objects on when its own one wakes, once.
class GameObjectActivator : public engine::Component {
 public:
  std::vector<engine::Ref<engine::SceneObject>> objectsToActivate;
  void OnCreate() override;
  DESCRIBE(GameObjectActivator, (Component), objectsToActivate)
};

// Takes its object out of the scene, so that it outlives it.
class NotDestroyed : public engine::Component {
 public:
  void OnCreate() override;
  DESCRIBE(NotDestroyed, (Component))
};

// Hides an object for a while.
class GameObjectDisabler {
 public:
  explicit GameObjectDisabler(engine::SceneObject& go) : _object(&go) { UpdateValue(); }
  void UpdateValue() { _wasActive = _object->IsActive(); }
  void Apply() { _object->SetActive(false); }
  void Revert() { _object->SetActive(_wasActive); }

 private:
  engine::Ref<engine::SceneObject> _object;
  bool _wasActive;
};

}  // namespace framework
