#pragma once

#include <string>
#include <vector>

#include "engine/SceneObject.h"

namespace framework {

// Shows an object only in scenes whose name contains one of some texts.
class EnableObjectIfCurrentSceneContains : public engine::Component {
 public:
  std::vector<std::string> currentSceneNames;
  engine::Ref<engine::SceneObject> objectToControl;
  void OnStart() override;
  DESCRIBE(EnableObjectIfCurrentSceneContains, (Component), currentSceneNames, objectToControl)
};

// Shows an object only in the named scenes, or everywhere else.
class EnableObjectIfCurrentSceneIs : public engine::Component {
 public:
  std::vector<std::string> currentSceneNames;
  bool currentSceneNameIsOneOff = true;
  engine::Ref<engine::SceneObject> objectToControl;
  void OnStart() override;
  DESCRIBE(EnableObjectIfCurrentSceneIs, (Component), currentSceneNames, currentSceneNameIsOneOff,
           objectToControl)
};

}  // namespace framework
