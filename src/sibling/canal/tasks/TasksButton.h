#pragma once

#include "engine/Event.h"
#include "engine/SceneObject.h"

namespace sibling::canal {

// The way to the tasks, in the park and in each slot. It calls while a task's reward waits.
class TasksButton : public engine::Component {
 public:
  void OnPress();

  engine::Ref<engine::SceneObject> call;
  void OnEnable() override;
  void OnDisable() override { _connections.Clear(); }
  DESCRIBE(TasksButton, (Component), call, OnPress)

 private:
  void Update();

  engine::Connections _connections;
};

}  // namespace sibling::canal
