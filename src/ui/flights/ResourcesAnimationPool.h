#pragma once

#include "engine/picture/Camera.h"

namespace ui {

// What flies is seen over everything else, and no finger touches it. Below its object lies a model for each
// resource, by its name. The camera there shows its layer, which no other one shows then, in the way of the
// camera that it is given.
class ResourcesAnimationPool : public engine::Component {
 public:
  void ShowAs(engine::Ref<engine::Camera> camera);

  void OnCreate() override;
  void OnLateUpdate() override;
  void OnDisable() override;  // what flies lands at once, while all that waits for it is still there
  DESCRIBE(ResourcesAnimationPool, (Component))

 private:
  engine::Ref<engine::Camera> _example;
};

}  // namespace ui
