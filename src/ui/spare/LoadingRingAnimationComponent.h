#pragma once

#include "engine/SceneObject.h"

namespace ui {

// Tells players that something on its object is on its way.
class LoadingRingAnimationComponent : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> animationPrefab;

  void Show();
  void Hide();
  DESCRIBE(LoadingRingAnimationComponent, (Component), animationPrefab, Show, Hide)

 private:
  engine::Ref<engine::SceneObject> _animationInstance;  // made when it is first shown
};

}  // namespace ui
