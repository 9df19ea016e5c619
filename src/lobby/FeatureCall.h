#pragma once

#include "engine/SceneObject.h"

namespace lobby {

// The red mark of a feature where the player can take something now. It is on an object of its own, which the
// feature shows and hides. Where many call, only the first two of the whole lobby are heard.
class FeatureCall : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> mark;
  void OnEnable() override;
  void OnDisable() override;
  DESCRIBE(FeatureCall, (Component), mark)
};

}  // namespace lobby
