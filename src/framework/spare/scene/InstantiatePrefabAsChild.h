#pragma once

#include "engine/SceneObject.h"

namespace framework {

// Puts a copy of a template under its own object.
class InstantiatePrefabAsChild : public engine::Component {
 public:
  bool overrideLayer = false;
  engine::Ref<engine::SceneObject> prefabricatedGameObject;
  bool resetTransform = false;
  void OnStart() override;
  DESCRIBE(InstantiatePrefabAsChild, (Component), overrideLayer, prefabricatedGameObject, resetTransform)
};

}  // namespace framework
